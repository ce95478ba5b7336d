import './busy.css'

/**
 * Covers everything and says what is being done until `work` has come to an end: nothing can be
 * changed or asked for twice meanwhile.
 */
export async function busy<Result>(text: string, work: () => Promise<Result>): Promise<Result> {
  const cover = document.createElement('div')
  cover.className = 'busy'
  cover.innerHTML = '<p role="status"><i class="spinner"></i><span></span></p>'
  cover.querySelector('span')!.textContent = text
  document.body.append(cover)
  if (document.activeElement instanceof HTMLElement) document.activeElement.blur() // keys press it, too
  try {
    return await work()
  } finally {
    cover.remove()
  }
}
