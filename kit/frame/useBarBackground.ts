import { computed, ref } from 'vue'
import { onPageScroll } from '../pages'

interface GroundOptions {
  /** Pixels after which it covers all. */
  distance: () => number
  /** So many lie above the window, where not the page scrolls but a part of it. */
  scrolled: () => number | undefined
}

/** How much, from 0 to 1, a ground covers of what scrolls away under the window's top. */
export function useGround({ distance, scrolled }: GroundOptions) {
  const top = ref(0)
  onPageScroll((pixels) => {
    top.value = pixels
  })
  return computed(() => Math.min(Math.max((scrolled() ?? top.value) / distance(), 0), 1))
}
