import { ref, type Ref } from 'vue'
import { useResizeObserver } from 'kit/scrolling/useResizeObserver'

/** Tells which of the things that a box scrolls through is shown: each is as high as the box. */
export function useSnapping(box: Ref<HTMLElement | null>) {
  const current = ref(0)
  let height = 0
  let settling: number | undefined

  /** A keyboard, or a turn of the phone, makes the box lower: the same thing stays in sight. */
  useResizeObserver([box], () => {
    height = box.value!.clientHeight
    box.value!.scrollTop = current.value * height
  })

  function follow() {
    const { clientHeight, scrollTop } = box.value!
    if (clientHeight !== height) return
    current.value = Math.round(scrollTop / height)
    if (CSS.supports('scroll-snap-type', 'y mandatory')) return
    clearTimeout(settling) // older web views stop anywhere
    settling = window.setTimeout(
      () => box.value?.scrollTo({ top: current.value * height, behavior: 'smooth' }),
      120,
    )
  }

  return { current, follow }
}
