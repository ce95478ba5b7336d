import {
  inject,
  onBeforeUnmount,
  onMounted,
  onScopeDispose,
  provide,
  shallowRef,
  watch,
  type InjectionKey,
  type Ref,
} from 'vue'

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

/** Runs when one of some elements changes its size, is hidden or shown. */
export function useResize(elements: Ref<HTMLElement | null>[], run: () => void) {
  if (!('ResizeObserver' in window)) {
    const timer = setInterval(run, 200) // old web views tell nothing, so they are asked
    onScopeDispose(() => clearInterval(timer))
    return
  }
  const observer = new ResizeObserver(run)
  onScopeDispose(() => observer.disconnect())
  watch(elements, (present) => {
    observer.disconnect()
    for (const element of present) if (element) observer.observe(element)
  })
}

/** Brings something in a row that scrolls sideways to the middle. */
export function showInMiddle(
  row: HTMLElement,
  item?: HTMLElement | null,
  behavior?: ScrollBehavior,
) {
  if (!item) return
  row.scrollTo({ left: item.offsetLeft - (row.clientWidth - item.offsetWidth) / 2, behavior })
}

const PART: InjectionKey<boolean> = Symbol('part')

/** Has the lists within one leave it to that to remember where the scroller they share was. */
export const placeParts = () => provide(PART, true)

interface ScrollerOptions {
  root: Ref<HTMLElement | null>
  /** Something around the root scrolls, not the root itself. */
  embedded: boolean
  /** Its beginning is at the bottom. */
  upwards: boolean
  /** Runs when the reader scrolls the root. */
  moved: () => void
}

/**
 * The scroller that a list lives in. A list that shares it with others, or leaves the document for
 * a while, comes back to where it was.
 */
export function useScroller({ root, embedded, upwards, moved }: ScrollerOptions) {
  const scroller = shallowRef<HTMLElement>()
  const isPart = embedded && inject(PART, false)
  let place: number | undefined
  let hidden = false

  const isSeen = () => !!root.value?.offsetWidth

  /** Shows the beginning, below what sticks above it: a `scroll-margin-top` leaves room for that. */
  function showStart() {
    const box = scroller.value!
    place = undefined
    if (!embedded) {
      box.scrollTop = upwards ? box.scrollHeight : 0 // web views disagree on where 0 is upwards
      // A pixel that is left by rounding would have new rows come in out of sight.
      if (box.scrollTop <= 1) box.scrollTop = 0
      return
    }
    if (!isSeen()) return
    const { scrollMarginTop } = getComputedStyle(root.value!)
    const top = frameOf(box).top + (parseFloat(scrollMarginTop) || 0)
    box.scrollTop -= Math.max(top - root.value!.getBoundingClientRect().top, 0)
  }

  function scrolled() {
    if (hidden || !isSeen()) return
    place = scroller.value!.scrollTop
    moved()
  }

  /**
   * Notices that the root was hidden, or is shown again: then where it was left. Tells whether another
   * list sees to that.
   */
  function comeBack() {
    const back = hidden && isSeen()
    hidden = !isSeen()
    if (!back || isPart) return back
    if (place === undefined) showStart()
    else scroller.value!.scrollTop = place
    return false
  }

  // Whatever scrolls around the root moves it, too. Such events don't bubble, but pass the document.
  const hear = ({ target }: Event) => (target as Node).contains(root.value) && scrolled()
  onMounted(() => {
    scroller.value = embedded ? scrollerOf(root.value!) : root.value!
    document.addEventListener('scroll', hear, { passive: true, capture: true })
    document.addEventListener('transitionend', hear, true) // a sheet has slid into sight with it
    if (embedded || upwards) showStart() // any other is there, and asking would cost a layout
  })
  onBeforeUnmount(() => {
    document.removeEventListener('scroll', hear, true)
    document.removeEventListener('transitionend', hear, true)
  })

  return { scroller, isSeen, showStart, comeBack }
}
