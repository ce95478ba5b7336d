/*
 * Checks that text without tags gives no markup, while its words survive with entities decoded.
 */
import { expect, test } from 'vitest'
import { htmlToPlainText, sanitizeIntroHtml } from './introductions'

test.each([
  ['&ldquo;好人&rdquo;馆\n二楼', '“好人”馆\n二楼'],
  ['气温<5度', '气温<5度'],
  [' a\n\n\n\nb ', 'a\n\nb'],
])('%j is plain text', (text, words) => {
  expect(sanitizeIntroHtml(text)).toBe('')
  expect(htmlToPlainText(text)).toBe(words)
})
