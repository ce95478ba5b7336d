import { inject, onBeforeUnmount, onMounted, provide, ref, type Ref } from 'vue'
import { findScroller } from './useScroller'

const IS_NEAR = Symbol('isNearViewport')

/**
 * Makes `useNearViewport` return `true` at once in all components inside, so that they don't observe their
 * own position. For components whose content is near the viewport as soon as it is rendered.
 */
export const provideNearViewport = () => provide(IS_NEAR, true)

/**
 * Returns a ref that becomes `true`, and stays so, when the element comes near the viewport. For content
 * that is loaded just before the user sees it.
 *
 * @param distance maximum distance from the viewport, in px or %. By default `100%`, the viewport's own
 * height.
 *
 * @example
 * const isNear = useNearViewport(useTemplateRef('root'))
 * // <div ref="root"><Comments v-if="isNear" /></div>
 */
export function useNearViewport(element: Ref<HTMLElement | null>, distance = '100%') {
  const isNear = ref(inject(IS_NEAR, false) || !('IntersectionObserver' in window))
  if (isNear.value) return isNear

  let observer: IntersectionObserver | undefined
  onMounted(() => {
    const scroller = findScroller(element.value!)
    observer = new IntersectionObserver(
      (entries) => {
        if (!entries.some((entry) => entry.isIntersecting)) return
        isNear.value = true
        observer?.disconnect()
      },
      // `rootMargin` extends only the root. If the root were always the viewport, content in an element with
      // its own scrollbar would be detected only when it is visible already.
      { root: scroller === document.documentElement ? null : scroller, rootMargin: distance },
    )
    observer.observe(element.value!)
  })
  onBeforeUnmount(() => observer?.disconnect())
  return isNear
}
