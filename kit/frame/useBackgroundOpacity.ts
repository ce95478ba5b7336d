import { computed, ref } from 'vue'
import { onPageScroll } from '../pages'

interface BackgroundOptions {
  /** Scroll distance in px after which the background is opaque. */
  fadeDistance: () => number
  /** Scroll position in px of the element that scrolls, if that isn't the page itself. */
  scrollTop: () => number | undefined
}

/** Returns the opacity (0 to 1) of a background that appears as the page scrolls. */
export function useBackgroundOpacity({ fadeDistance, scrollTop }: BackgroundOptions) {
  const pageScrollTop = ref(0)
  onPageScroll((top) => {
    pageScrollTop.value = top
  })
  return computed(() => {
    const opacity = (scrollTop() ?? pageScrollTop.value) / fadeDistance()
    return Math.min(Math.max(opacity, 0), 1)
  })
}
