import { ref, watch } from 'vue'
import { usePage } from '../pages'
import { toast } from '../toast'
import { leave } from '../windows'

/**
 * Says that something worked and leaves the page once that has been read, if it is on show then.
 *
 * @param pause milliseconds until then
 * @param go leads on, if not to the page before
 */
export function useFarewell(pause = 1200, go: () => unknown = leave) {
  const { shown } = usePage()
  const isOver = ref(false)
  watch(
    () => isOver.value && shown.value,
    (goes) => goes && go(),
  )
  return (news: string) => {
    toast(news)
    setTimeout(() => (isOver.value = true), pause)
  }
}
