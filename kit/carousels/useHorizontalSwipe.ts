import { fullElement } from '../pages/fullScreen'

/** What a finger moves, or writes in. */
const HELD = 'input[type="range"], input:focus, textarea:focus'

function isSelected(touched: Node) {
  const selection = getSelection()
  return !!selection && !selection.isCollapsed && selection.containsNode(touched, true)
}

/** Whether something scrolls by itself and has more on that side, or follows fingers with a script. */
function goesAlong(element: Element, way: number) {
  const { overflowX, touchAction } = getComputedStyle(element)
  if (['none', 'pan-y'].includes(touchAction)) return true
  const { scrollLeft, scrollWidth, clientWidth } = element
  const left = way < 0 ? scrollLeft : scrollWidth - clientWidth - scrollLeft
  return left >= 1 && ['auto', 'scroll'].includes(overflowX)
}

/** Whether a finger's way belongs to something between what it touches and the place that listens. */
function isTaken({ target, currentTarget, defaultPrevented }: TouchEvent, way: number) {
  if (defaultPrevented || isSelected(target as Node)) return true
  let element = target as Element | null
  for (; element && element !== currentTarget; element = element.parentElement) {
    if (element.matches(HELD) || element === fullElement() || goesAlong(element, way)) return true
  }
  return false
}

/** A finger's way counts once it is clear where it goes, in pixels. */
const CLEAR = 8

/**
 * Follows a finger that goes sideways over a place. One that scrolls, plays or marks something inside it
 * is left to that.
 */
export function followSideways() {
  let start: { x: number; y: number } | undefined
  let isSideways = false

  return {
    touch({ touches }: TouchEvent) {
      const { clientX: x, clientY: y } = touches[0]!
      start = touches.length > 1 ? undefined : { x, y }
      isSideways = false
    },
    /** How far it has gone, in pixels; nothing as long as it isn't the place's own. */
    move(event: TouchEvent) {
      if (!start) return
      const { clientX, clientY } = event.touches[0]!
      const [across, down] = [clientX - start.x, clientY - start.y]
      if (!isSideways) {
        if (Math.max(Math.abs(across), Math.abs(down)) <= CLEAR) return
        isSideways = Math.abs(across) >= Math.abs(down) && !isTaken(event, -Math.sign(across))
        if (!isSideways) {
          start = undefined
          return
        }
      }
      return { across, down }
    },
  }
}
