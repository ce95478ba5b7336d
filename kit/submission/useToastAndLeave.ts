import { ref, watch } from 'vue'
import { leavePage } from '../frame/windows'
import { usePage } from '../pages'
import { toast } from '../ui/toast'

/**
 * Returns a function that shows a toast and then leaves the page. If the page is hidden by then, it is
 * left when it is shown again.
 *
 * @param delay milliseconds between the toast and leaving
 * @param onLeave leaves the page. By default, goes back one page, or closes the window on its first page.
 */
export function useToastAndLeave(delay = 1200, onLeave: () => unknown = leavePage) {
  const { isVisible } = usePage()
  const isDelayOver = ref(false)
  watch(
    () => isDelayOver.value && isVisible.value,
    (canLeave) => {
      if (canLeave) onLeave()
    },
  )
  return (message: string) => {
    toast(message)
    setTimeout(() => {
      isDelayOver.value = true
    }, delay)
  }
}
