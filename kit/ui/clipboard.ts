import { toast } from './toast'

/** Copies what a field of ours holds: every web view can, and the newer way only some. */
function copyFromField(text: string) {
  const field = document.createElement('textarea')
  field.value = text
  field.readOnly = true // or the keyboard opens
  field.style.cssText = 'position: fixed; top: 0; opacity: 0; font-size: 16px'
  document.body.append(field)
  field.select()
  field.setSelectionRange(0, text.length) // what old iOS goes by
  const isCopied = document.execCommand('copy')
  field.remove()
  return isCopied
}

/** Puts a text on the clipboard and says so. To be called within a tap. */
export async function copy(text: string) {
  const isCopied =
    copyFromField(text) ||
    (await navigator.clipboard?.writeText(text).then(
      () => true,
      () => false,
    ))
  toast(isCopied ? '内容已复制' : '复制失败，请重试')
}
