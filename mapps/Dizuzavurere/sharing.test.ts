/*
 * Checks how texts with or without markup become one plain line for sharing.
 */
import { expect, test } from 'vitest'
import { firstPlainShareText, toPlainShareText } from '#sharing'

// "温度<5度" has no closing bracket, so it isn't parsed as markup, which could lose words.
test.each([
  ['  a\u00a0 b\n c ', 'a b c'],
  ['<p>植树&nbsp;活动</p>\n<p>周日</p>', '植树 活动 周日'],
  ['温度<5度', '温度<5度'],
  ['<img src=x>', ''],
  [undefined, ''],
  ['x'.repeat(200), 'x'.repeat(120)],
])('%j', (value, words) => expect(toPlainShareText(value)).toBe(words))

test('what has no words is passed over', () => {
  expect(firstPlainShareText(['', '<br>', '修灯'])).toBe('修灯')
})
