import { inject, onBeforeUnmount, onMounted, provide, ref, type Ref } from 'vue'
import { scrollerOf } from './useScroller'

const NEAR = Symbol('near')

/** Spares what stands inside from finding out: it is only drawn when it is near. */
export const provideNearness = () => provide(NEAR, true)

/** Turns true, for good, when an element is at most a screen, or another `distance`, away from being seen. */
export function useNearness(element: Ref<HTMLElement | null>, distance = '100%') {
  const near = ref(inject(NEAR, false) || !('IntersectionObserver' in window))
  if (near.value) return near

  let observer: IntersectionObserver | undefined
  onMounted(() => {
    const scroller = scrollerOf(element.value!)
    observer = new IntersectionObserver(
      (entries) => {
        if (!entries.some((entry) => entry.isIntersecting)) return
        near.value = true
        observer?.disconnect()
      },
      // A margin around the window does not reach into a box that scrolls by itself.
      { root: scroller === document.documentElement ? null : scroller, rootMargin: distance },
    )
    observer.observe(element.value!)
  })
  onBeforeUnmount(() => observer?.disconnect())
  return near
}
