import { isIos } from 'kit/host/env'

// Tells when the soft keyboard comes and goes, by the events "KeyboardUp" and "KeyboardDown" of the
// document. Whoever listens to them imports this.

const raise = (name: 'KeyboardUp' | 'KeyboardDown') =>
  document.dispatchEvent(new Event(name, { bubbles: true, cancelable: true }))

const measure = () => document.documentElement.clientHeight || document.body.clientHeight

/** On Android the keyboard takes its place from the window. */
function watchHeight() {
  let [width, height] = [innerWidth, measure()]
  window.addEventListener('resize', () => {
    if (innerWidth !== width) {
      ;[width, height] = [innerWidth, measure()]
    } // the phone was turned
    else {
      raise(measure() < height ? 'KeyboardUp' : 'KeyboardDown')
    }
  })
}

/** On iOS it covers the page, and pushes it. */
function watchFocus() {
  document.addEventListener('focusin', () => raise('KeyboardUp'))
  document.addEventListener('focusout', () => {
    raise('KeyboardDown')
    window.scrollTo(0, window.pageYOffset) // or the page stays where it was pushed
  })
}

if (isIos()) watchFocus()
else if (/Android|Adr/.test(navigator.userAgent)) watchHeight()
