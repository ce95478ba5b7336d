import { sanitizeBasicHtml } from 'kit/html/sanitize'

const TAG = /<[a-z][^>]*>/i
const LINE_END = /<br\s*\/?>|<\/(p|div|li|h\d)>/gi
const PICTURE = /<img [^>]*src=/

/** The words of a text that may be markup, with its line breaks. */
export function htmlToPlainText(text = '') {
  const markup = TAG.test(text)
    ? sanitizeBasicHtml(text).replace(LINE_END, '$&\n')
    : text.replace(/</g, '&lt;')
  const words = new DOMParser().parseFromString(markup, 'text/html').body.textContent!
  return words
    .replace(/\u00a0/g, ' ')
    .replace(/\n{3,}/g, '\n\n')
    .trim()
}

/** A text as plain markup, fit to be shown; empty when it is none, or has neither words nor pictures. */
export function sanitizeIntroHtml(text = '') {
  if (!TAG.test(text)) return ''
  const markup = sanitizeBasicHtml(text).trim()
  return TAG.test(markup) && (PICTURE.test(markup) || htmlToPlainText(markup)) ? markup : ''
}

/** Whether there is anything to read or see in it. */
export const saysAnything = (text?: string) => !!(sanitizeIntroHtml(text) || htmlToPlainText(text))
