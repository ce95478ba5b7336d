import { ref, watch } from 'vue'
import { usePage } from '../pages'
import { toast } from '../toast'
import { leave } from '../windows'

/**
 * Says that something worked and leaves the page once that has been read, if it is on show then.
 *
 * @param pause milliseconds until then
 */
export function useFarewell(pause = 1200) {
  const { shown } = usePage()
  const isOver = ref(false)
  watch(
    () => isOver.value && shown.value,
    (goes) => goes && leave(),
  )
  return (news: string) => {
    toast(news)
    setTimeout(() => (isOver.value = true), pause)
  }
}
