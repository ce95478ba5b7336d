import { createElement } from '../dom'
import { screenStack } from '../screens'
import './gallery.css'

/** Shows images over the whole screen. The user swipes between them, and a tap closes the gallery. */
export function openGallery(urls: string[], startIndex: number) {
  const position = createElement('p')
  const slides = urls.map((src) => createElement('div', {}, createElement('img', { src, alt: '' })))
  const strip = createElement('div', { className: 'strip' }, ...slides)
  const gallery = createElement('section', { className: 'gallery' }, strip, position)

  strip.onscroll = () => {
    const index = Math.round(strip.scrollLeft / strip.clientWidth)
    position.textContent = `${index + 1} / ${urls.length}`
  }
  gallery.onclick = () => gallery.remove()
  screenStack.after(gallery)
  strip.scrollLeft = Math.max(0, startIndex) * strip.clientWidth
  strip.dispatchEvent(new Event('scroll'))
}
