import { onScopeDispose, watch, type Ref } from 'vue'

/**
 * Calls `callback` when one of the elements changes its size, also when it is hidden or shown. In web views
 * without `ResizeObserver` it is called every 200 ms instead.
 */
export function useResizeObserver(elements: Ref<HTMLElement | null>[], callback: () => void) {
  if (!('ResizeObserver' in window)) {
    const timer = setInterval(callback, 200)
    onScopeDispose(() => clearInterval(timer))
    return
  }
  const observer = new ResizeObserver(callback)
  onScopeDispose(() => observer.disconnect())
  watch(elements, (currentElements) => {
    observer.disconnect()
    for (const element of currentElements) {
      if (element) observer.observe(element)
    }
  })
}
