/*
 * Checks that px sizes become calc() over --rpx, while percentages, plain numbers and whatever
 * stands inside url() stay.
 */
import { expect, test } from 'vitest'
import { cssUrl, designStyle, fromDesign } from './sizes'

test('sizes of a page file are design pixels, and what only looks like one stays', () => {
  expect(fromDesign('12px -24.5px')).toBe('calc(var(--rpx) * 12) calc(var(--rpx) * -24.5)')
  expect(fromDesign('50%')).toBe('50%')
  // Unencoded, the quote would end the address early and expose its 10px.
  const image = cssUrl('https://a.example/banner750px.png?x=") 10px')
  expect(fromDesign(`${image} 10px`)).toBe(`${image} calc(var(--rpx) * 10)`)
  expect(image).not.toContain('") ')
  expect(designStyle({ paddingTop: '0px', flex: 1, color: undefined })).toEqual({
    paddingTop: 'calc(var(--rpx) * 0)',
    flex: '1',
  })
})
