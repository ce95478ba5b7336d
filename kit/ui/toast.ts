import './toast.css'

let box: HTMLElement | undefined
let timer: number | undefined

/** Says something in passing, above everything else. A new text takes the place of the last. */
export function toast(text: string) {
  if (!text) return
  clearTimeout(timer)
  box?.remove()
  box = document.createElement('div')
  box.className = 'toast'
  box.setAttribute('role', 'status')
  box.textContent = text
  document.body.append(box)
  timer = window.setTimeout(() => box?.remove(), 1600 + text.length * 80)
}
