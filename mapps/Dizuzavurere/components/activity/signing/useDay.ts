import { onScopeDispose, ref } from 'vue'
import { onPageShow } from 'kit/pages'
import { formatTime } from 'kit/utils/format'

/** The date, which changes while a page stays open over midnight. */
export function useDay() {
  const day = ref('')
  function look() {
    day.value = formatTime(new Date(), 'YYYY-MM-DD')
  }
  look()
  onPageShow(look)
  const timer = setInterval(look, 10_000)
  onScopeDispose(() => clearInterval(timer))
  return day
}
