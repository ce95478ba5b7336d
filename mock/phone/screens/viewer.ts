/*
 * Lays pictures side by side in a scrolling strip above the screens, with a counter that follows
 * the scroll position.
 */
import { make } from '../dom'
import { stack } from '../screens'
import './viewer.css'

/** Pictures over the whole screen, to be paged through; a tap closes them. */
export function openViewer(urls: string[], first: number) {
  const count = make('p')
  const pictures = urls.map((src) => make('div', {}, make('img', { src, alt: '' })))
  const strip = make('div', { className: 'strip' }, ...pictures)
  const viewer = make('section', { className: 'viewer' }, strip, count)

  strip.onscroll = () => {
    // At width 400, a `scrollLeft` of 790 gives 1.975, rounded to 2, so picture 3 is shown.
    const at = Math.round(strip.scrollLeft / strip.clientWidth)
    count.textContent = `${at + 1} / ${urls.length}`
  }
  viewer.onclick = () => viewer.remove()
  stack.after(viewer)
  strip.scrollLeft = Math.max(0, first) * strip.clientWidth
  // Starting at picture 0 doesn't move the strip, so without this event the counter would stay
  // empty.
  strip.dispatchEvent(new Event('scroll'))
}
