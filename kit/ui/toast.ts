import './toast.css'

let element: HTMLElement | undefined
let hideTimer: number | undefined

/** Shows a short message above everything else for about two seconds. Replaces an earlier one. */
export function toast(message: string) {
  if (!message) return
  clearTimeout(hideTimer)
  element?.remove()
  element = document.createElement('div')
  element.className = 'toast'
  element.setAttribute('role', 'status')
  element.textContent = message
  document.body.append(element)
  hideTimer = window.setTimeout(() => element?.remove(), 1600 + message.length * 80)
}
