/** Listeners for what is held down so many milliseconds. A finger that moves or leaves does nothing. */
export function onHold(time: number, run: () => void) {
  let timer: number | undefined
  let isDone = false

  function start() {
    isDone = false
    clearTimeout(timer)
    timer = window.setTimeout(() => {
      isDone = true
      run()
    }, time)
  }
  const stop = () => clearTimeout(timer)

  return {
    onTouchstartPassive: start,
    onTouchmovePassive: stop,
    onTouchend: stop,
    onTouchcancel: stop,
    onMousedown: start,
    onMouseup: stop,
    onMouseleave: stop,
    onContextmenu: (event: Event) => event.preventDefault(),
    /** Lifting the finger then is no tap on what lies there. */
    onClickCapture: (event: Event) => isDone && event.stopPropagation(),
  }
}
