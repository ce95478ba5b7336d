/**
 * Returns event listeners for a long press: `run` is called after `time` milliseconds, unless the finger
 * moves or is lifted before.
 */
export function onHold(time: number, run: () => void) {
  let timer: number | undefined
  /** Whether `run` was called. Lifting the finger afterwards must not count as a tap. */
  let isHeld = false

  function start() {
    isHeld = false
    clearTimeout(timer)
    timer = window.setTimeout(() => {
      isHeld = true
      run()
    }, time)
  }
  const stop = () => clearTimeout(timer)

  return {
    onTouchstartPassive: start,
    onTouchmovePassive: stop,
    onTouchend(event: Event) {
      stop()
      // iPhones would send mouse events and a click now, which could hit what `run` has opened there.
      if (isHeld) event.preventDefault()
      isHeld = false
    },
    onTouchcancel() {
      stop()
      isHeld = false
    },
    onMousedown: start,
    onMouseup: stop,
    onMouseleave: stop,
    onContextmenu: (event: Event) => event.preventDefault(),
    /** Mice still send a click. */
    onClickCapture(event: Event) {
      if (isHeld) event.stopPropagation()
      isHeld = false
    },
  }
}
