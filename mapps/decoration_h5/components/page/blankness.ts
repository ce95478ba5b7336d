import { onScopeDispose, ref, watch, type Ref } from 'vue'

/** Milliseconds in which nothing may change: blocks come one after the other. */
const STILL = 1000
/** Blocks that still keep their place, and what stands in for data. */
const WAITING = '[aria-busy=true], .skeleton-block, .spinner'
const DRAWN = 'img, svg, video, canvas'

/** Whether all blocks of a page have come to nothing: its readers would wait before a white screen. */
export function useBlankness(page: Ref<HTMLElement | null>) {
  const isBlank = ref(false)
  let timer: number | undefined
  const observer = new MutationObserver(wait)

  function wait() {
    isBlank.value = false
    clearTimeout(timer)
    timer = window.setTimeout(look, STILL)
  }

  function look() {
    const { textContent } = page.value!
    const isSeen = !!textContent!.trim() || !!page.value!.querySelector(DRAWN)
    isBlank.value = !isSeen && !page.value!.querySelector(WAITING)
    if (isSeen) observer.disconnect()
  }

  function stop() {
    observer.disconnect()
    clearTimeout(timer)
    isBlank.value = false
  }

  watch(page, (element) => {
    stop()
    if (!element) return
    observer.observe(element, { childList: true, subtree: true, attributeFilter: ['aria-busy'] })
    wait()
  })
  onScopeDispose(stop)
  return isBlank
}
