import { getFullscreenElement } from '../pages/useFullScreen'

/**
 * Inputs that react to swipes themselves: a finger moves the handle of a slider, or the cursor in a focused
 * text field.
 */
const DRAGGABLE_INPUTS = 'input[type="range"], input:focus, textarea:focus'

/** Distance in px after which the direction of a finger is clear. */
const DIRECTION_THRESHOLD = 8

function isInSelection(node: Node) {
  const selection = getSelection()
  return !!selection && !selection.isCollapsed && selection.containsNode(node, true)
}

/**
 * Returns whether an element reacts to a horizontal swipe itself: it can still scroll in that direction, or
 * its `touch-action` shows that a script handles horizontal swipes.
 *
 * @param direction 1 to scroll towards the end, -1 towards the start
 */
function handlesSwipe(element: Element, direction: number) {
  const { overflowX, touchAction } = getComputedStyle(element)
  if (['none', 'pan-y'].includes(touchAction)) return true
  const { scrollLeft, scrollWidth, clientWidth } = element
  const scrollableWidth = direction < 0 ? scrollLeft : scrollWidth - clientWidth - scrollLeft
  return scrollableWidth >= 1 && ['auto', 'scroll'].includes(overflowX)
}

/** Returns whether a swipe is meant for something inside the element that listens to touch events. */
function isForInnerElement(
  { target, currentTarget, defaultPrevented }: TouchEvent,
  direction: number,
) {
  if (defaultPrevented || isInSelection(target as Node)) return true
  let element = target as Element | null
  while (element && element !== currentTarget) {
    if (element.matches(DRAGGABLE_INPUTS)) return true
    if (element === getFullscreenElement() || handlesSwipe(element, direction)) return true
    element = element.parentElement
  }
  return false
}

/**
 * Follows a finger that swipes horizontally over an element. Ignores swipes that are meant for something
 * inside the element: a scroller, a slider, a text selection or a video in full screen.
 *
 * @example
 * const swipe = trackHorizontalSwipe()
 * // <div @touchstart="swipe.start" @touchmove="offset = swipe.move($event)">
 */
export function trackHorizontalSwipe() {
  let startPoint: { x: number; y: number } | undefined
  let isHorizontal = false

  return {
    /** Call it on `touchstart`. */
    start({ touches }: TouchEvent) {
      const { clientX, clientY } = touches[0]!
      startPoint = touches.length > 1 ? undefined : { x: clientX, y: clientY }
      isHorizontal = false
    },
    /**
     * Call it on `touchmove`. Returns how far the finger has moved since `touchstart`, in px, or `undefined`
     * if it isn't swiping this element horizontally.
     */
    move(event: TouchEvent) {
      if (!startPoint) return
      const { clientX, clientY } = event.touches[0]!
      const x = clientX - startPoint.x
      const y = clientY - startPoint.y
      if (!isHorizontal) {
        if (Math.max(Math.abs(x), Math.abs(y)) <= DIRECTION_THRESHOLD) return
        isHorizontal = Math.abs(x) >= Math.abs(y) && !isForInnerElement(event, -Math.sign(x))
        if (!isHorizontal) {
          startPoint = undefined
          return
        }
      }
      return { x, y }
    },
  }
}
