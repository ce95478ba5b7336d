import './loadingOverlay.css'
import { getCurrentEntry } from '../pages/navigation'

/**
 * Shows a spinner with a message in the middle of the screen. Remove the returned element to hide it.
 */
export function showLoading(message: string) {
  const overlay = document.createElement('div')
  overlay.className = 'loading-overlay'
  overlay.innerHTML = '<p role="status"><i class="spinner"></i><span></span></p>'
  overlay.querySelector('span')!.textContent = message
  document.body.append(overlay)
  return overlay
}

/**
 * Runs `task` while a loading message covers the screen and blocks all input, so that users can't start the
 * same task twice. If the user goes back, the message disappears, but the task continues.
 *
 * @returns the result of `task`; rejects if it does
 *
 * @example
 * const url = await withLoading('正在上传...', () => uploadImage(file))
 */
export async function withLoading<Result>(
  message: string,
  task: () => Promise<Result>,
): Promise<Result> {
  const overlay = showLoading(message)
  overlay.classList.add('loading-overlay-blocking')
  const { pageIndex } = getCurrentEntry()
  function hideIfPageLeft() {
    if (getCurrentEntry().pageIndex !== pageIndex) overlay.remove()
  }
  window.addEventListener('popstate', hideIfPageLeft)
  // A focused button could still be pressed with the keyboard.
  if (document.activeElement instanceof HTMLElement) document.activeElement.blur()
  try {
    return await task()
  } finally {
    window.removeEventListener('popstate', hideIfPageLeft)
    overlay.remove()
  }
}
