import { toast } from './toast'

/** Copies with a temporary text field. Works in every web view, unlike `navigator.clipboard`. */
function copyWithTextarea(text: string) {
  const textarea = document.createElement('textarea')
  textarea.value = text
  textarea.readOnly = true // otherwise, the keyboard would open
  textarea.style.cssText = 'position: fixed; top: 0; opacity: 0; font-size: 16px'
  document.body.append(textarea)
  textarea.select()
  textarea.setSelectionRange(0, text.length) // old versions of iOS ignore `select`
  const isCopied = document.execCommand('copy')
  textarea.remove()
  return isCopied
}

/**
 * Copies a text and shows a toast with the result. Must be called in a click handler: otherwise, browsers
 * don't allow copying.
 */
export async function copyToClipboard(text: string) {
  const isCopied =
    copyWithTextarea(text) ||
    (await navigator.clipboard?.writeText(text).then(
      () => true,
      () => false,
    ))
  toast(isCopied ? '内容已复制' : '复制失败，请重试')
}
