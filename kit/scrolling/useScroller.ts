import {
  inject,
  onBeforeUnmount,
  onMounted,
  provide,
  shallowRef,
  type InjectionKey,
  type Ref,
} from 'vue'

/**
 * Returns the nearest parent that scrolls vertically: an element with its own scrollbar, or else the
 * document.
 */
export function findScroller(element: HTMLElement) {
  for (
    let parent = element.parentElement;
    parent && parent !== document.body;
    parent = parent.parentElement
  ) {
    if (/auto|scroll/.test(getComputedStyle(parent).overflowY)) return parent
  }
  return document.documentElement
}

/** Returns the top and bottom of the visible part of a scroller, in px from the top of the viewport. */
export function getVisibleBounds(scroller: HTMLElement) {
  const { top, bottom } = scroller.getBoundingClientRect()
  const viewportHeight = window.innerHeight
  if (scroller === document.documentElement) return { top: 0, bottom: viewportHeight }
  return { top: Math.max(top, 0), bottom: Math.min(bottom, viewportHeight) }
}

const IS_RESTORED_BY_OUTER_LIST: InjectionKey<boolean> = Symbol('isRestoredByOuterList')

/**
 * Prevents embedded lists inside the current component from restoring the scroll position. Call it in a list that
 * contains other lists in the same scroller, so that only the outer list restores the position.
 */
export const preventInnerScrollRestoration = () => provide(IS_RESTORED_BY_OUTER_LIST, true)

interface ScrollerOptions {
  /** Root element of the list. */
  root: Ref<HTMLElement | null>
  /** Whether a parent of the root scrolls, not the root itself. */
  embedded: boolean
  /** Whether the list starts at the bottom, like a chat. */
  reversed: boolean
  /** Called after the list has been scrolled or has moved in the viewport, unless it is hidden. */
  onScroll: () => void
}

/**
 * Handles the scrolling of a list. Restores its scroll position when it was hidden, e.g. in another tab,
 * and is shown again.
 */
export function useScroller({ root, embedded, reversed, onScroll }: ScrollerOptions) {
  const scroller = shallowRef<HTMLElement>()
  const isRestoredByOuterList = embedded && inject(IS_RESTORED_BY_OUTER_LIST, false)
  let lastPosition: number | undefined
  let isHidden = false

  const isVisible = () => !!root.value?.offsetWidth

  function scrollToStart() {
    const element = scroller.value!
    lastPosition = undefined
    if (!embedded) {
      // In a reversed list, web views disagree on whether `scrollTop` is 0 at the start.
      element.scrollTop = reversed ? element.scrollHeight : 0
      // Rounding may leave `scrollTop` at 1 instead of 0, and new rows would appear outside the visible area.
      if (element.scrollTop <= 1) element.scrollTop = 0
      return
    }
    if (!isVisible()) return
    const { scrollMarginTop } = getComputedStyle(root.value!)
    const top = getVisibleBounds(element).top + (parseFloat(scrollMarginTop) || 0)
    element.scrollTop -= Math.max(top - root.value!.getBoundingClientRect().top, 0)
  }

  function restorePosition() {
    const isShownAgain = isHidden && isVisible()
    isHidden = !isVisible()
    if (!isShownAgain || isRestoredByOuterList) return isShownAgain
    if (lastPosition === undefined) scrollToStart()
    else scroller.value!.scrollTop = lastPosition
    return false
  }

  // Any parent may scroll the list. Scroll events don't bubble, but can be captured at the document.
  function handleMove({ target }: Event) {
    const isListMoved = (target as Node).contains(root.value)
    if (!isListMoved || isHidden || !isVisible()) return
    lastPosition = scroller.value!.scrollTop
    onScroll()
  }
  onMounted(() => {
    scroller.value = embedded ? findScroller(root.value!) : root.value!
    document.addEventListener('scroll', handleMove, { passive: true, capture: true })
    // The list may be in a sheet that slides into the viewport.
    document.addEventListener('transitionend', handleMove, true)
    // Other lists are at their start already: scrolling them would only force a layout.
    if (embedded || reversed) scrollToStart()
  })
  onBeforeUnmount(() => {
    document.removeEventListener('scroll', handleMove, true)
    document.removeEventListener('transitionend', handleMove, true)
  })

  return {
    /** The element that scrolls, once the list is mounted. */
    scroller,
    /**
     * Scrolls back to the start of the list. Does nothing if an embedded list starts further down. A
     * `scroll-margin-top` of the root leaves room for a sticky header.
     */
    scrollToStart,
    /**
     * Call it when the root changes its size. If the list was hidden and is visible again, restores the scroll
     * position, or returns `true` if an outer list does that.
     */
    restorePosition,
  }
}
