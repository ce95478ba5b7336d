import { createElement } from '../dom'

/** Icons for the signal strength, Wi-Fi and the battery. */
const STATUS_ICONS =
  '<svg viewBox="0 0 66 14" aria-hidden="true">' +
  '<path d="M1 13V9h3v4ZM6 13V7h3v6ZM11 13V4h3v9ZM16 13V1h3v12Z"/>' +
  '<path d="M31 13l-3-3.500a4.6 4.6 0 0 1 6 0ZM25.5 7.500a8.5 8.5 0 0 1 11 0l-1.3 1.500a6.5 6.5 0 0 0-8.4 0ZM23 4.600a12.3 12.3 0 0 1 16 0l-1.3 1.500a10.3 10.3 0 0 0-13.4 0Z"/>' +
  '<path d="M46 1.500h14a2 2 0 0 1 2 2v7a2 2 0 0 1-2 2H46a2 2 0 0 1-2-2v-7a2 2 0 0 1 2-2Z" fill="none" stroke="currentColor"/>' +
  '<path d="M46 3.500h12v7H46ZM63.5 5h1v4h-1Z"/></svg>'

/** Screens that are dark at the top, so that the status bar needs white text. */
const DARK_SCREENS = [
  '.home:not(.covered):not(.personal)',
  '.dark-top:not(.covered):not(.leaving)',
  '.gallery',
].join()

/** Creates the phone's status bar, with the time. It adapts its colour to the visible screen. */
export function createStatusBar() {
  const clock = createElement('time')
  function updateTime() {
    clock.textContent = new Date().toTimeString().slice(0, 5)
  }
  updateTime()
  setInterval(updateTime, 5000)
  const icons = createElement('span', { innerHTML: STATUS_ICONS })
  const statusBar = createElement('div', { className: 'status' }, clock, icons)
  const updateColor = () =>
    statusBar.classList.toggle('on-dark', !!document.querySelector(DARK_SCREENS))
  new MutationObserver(updateColor).observe(document.body, {
    subtree: true,
    childList: true,
    attributeFilter: ['class'],
  })
  return statusBar
}
