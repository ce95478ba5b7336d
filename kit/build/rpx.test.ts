/*
 * Sends one `margin` declaration through the plugin and compares the whole CSS, so that values
 * beside the unit must survive.
 */
import postcss from 'postcss'
import { expect, test } from 'vitest'
import { rpx } from './rpx'

test.each([
  ['32rpx', 'calc(var(--rpx) * 32)'],
  ['-.5rpx auto 10px', 'calc(var(--rpx) * -0.5) auto 10px'],
  ['750rpx', '100vw'],
])('%s becomes %s', async (value, expected) => {
  const { css } = await postcss([rpx()]).process(`a{margin:${value}}`, { from: undefined })
  expect(css).toBe(`a{margin:${expected}}`)
})
