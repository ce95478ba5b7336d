import { onBeforeUnmount, onMounted, shallowRef, type Ref } from 'vue'

/** What scrolls around an element: the nearest box that can, else the window's document. */
export function scrollerOf(element: HTMLElement) {
  for (let box = element.parentElement; box && box !== document.body; box = box.parentElement) {
    if (/auto|scroll/.test(getComputedStyle(box).overflowY)) return box
  }
  return document.documentElement
}

/** From where to where on the screen its content is seen. */
export function frameOf(scroller: HTMLElement) {
  const { top, bottom } = scroller.getBoundingClientRect()
  const height = window.innerHeight
  if (scroller === document.documentElement) return { top: 0, bottom: height }
  return { top: Math.max(top, 0), bottom: Math.min(bottom, height) }
}

interface ScrollerOptions {
  root: Ref<HTMLElement | null>
  /** Something around the root scrolls, not the root itself. */
  embedded: boolean
  /** Its beginning is at the bottom. */
  upwards: boolean
  /** Runs when another part of the root may have come into view. */
  moved: () => void
}

/**
 * The scroller that a list lives in. A list that shares it with others, or leaves the document for
 * a while, comes back to where it was.
 */
export function useScroller({ root, embedded, upwards, moved }: ScrollerOptions) {
  const scroller = shallowRef<HTMLElement>()
  let place: number | undefined
  let hidden = false

  const isSeen = () => !!root.value?.offsetWidth

  /** Shows the beginning, below what sticks above it: a `scroll-margin-top` leaves room for that. */
  function toStart() {
    const box = scroller.value!
    place = undefined
    if (!embedded) {
      box.scrollTop = upwards ? box.scrollHeight : 0 // web views disagree on where 0 is upwards
      return
    }
    const { scrollMarginTop } = getComputedStyle(root.value!)
    const top = frameOf(box).top + (parseFloat(scrollMarginTop) || 0)
    if (root.value!.getBoundingClientRect().top < top) root.value!.scrollIntoView()
  }

  function scrolled() {
    if (hidden || !isSeen()) return
    place = scroller.value!.scrollTop
    moved()
  }

  function resized() {
    const back = hidden && isSeen()
    hidden = !isSeen()
    if (back && place === undefined) toStart()
    else if (back) scroller.value!.scrollTop = place!
    moved()
  }

  // The document's own scroll events reach no element, all others do not leave theirs.
  let heard: HTMLElement | Document
  const resizes = 'ResizeObserver' in window ? new ResizeObserver(resized) : undefined
  onMounted(() => {
    scroller.value = embedded ? scrollerOf(root.value!) : root.value!
    heard = scroller.value === document.documentElement ? document : scroller.value
    heard.addEventListener('scroll', scrolled, { passive: true })
    toStart()
    resizes?.observe(root.value!)
  })
  onBeforeUnmount(() => {
    heard.removeEventListener('scroll', scrolled)
    resizes?.disconnect()
  })

  return { scroller, isSeen, toStart }
}
