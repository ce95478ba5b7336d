import './loadingOverlay.css'
import { currentStep } from '../pages/navigation'

/** Says in the middle of the screen what is being done, until its caller removes it. */
export function showLoading(text: string) {
  const cover = document.createElement('div')
  cover.className = 'busy'
  cover.innerHTML = '<p role="status"><i class="spinner"></i><span></span></p>'
  cover.querySelector('span')!.textContent = text
  document.body.append(cover)
  return cover
}

/**
 * Covers everything and says what is being done until `work` has come to an end: nothing can be
 * changed or asked for twice meanwhile. Who goes back leaves that behind with the page.
 */
export async function withLoading<Result>(
  text: string,
  work: () => Promise<Result>,
): Promise<Result> {
  const cover = showLoading(text)
  cover.classList.add('busy-cover')
  const { position } = currentStep()
  const follow = () => currentStep().position === position || cover.remove()
  window.addEventListener('popstate', follow)
  if (document.activeElement instanceof HTMLElement) document.activeElement.blur() // keys press it, too
  try {
    return await work()
  } finally {
    window.removeEventListener('popstate', follow)
    cover.remove()
  }
}
