/*
 * Checks the widths and padding that `spacingOf` gives blocks, by their neighbours in the list and
 * for a pop-up.
 */
import { expect, test } from 'vitest'
import { spacingOf } from './spacing'

/** The room at the right and at the left, in design pixels. */
const sidesOf = (spans: (number | undefined)[]) =>
  spans.map((_, index) => {
    const { padding = '' } = spacingOf(
      spans.map((span) => ({ span })),
      index,
    )
    // Takes the number before each closing parenthesis. CSS names the sides as top, right, bottom,
    // left, so the second and fourth count.
    const [, right, , left] = padding.match(/\d+(?=\))/g)!.map(Number)
    return [right, left]
  })

test('two halves share the room between them', () => {
  expect(sidesOf([12, 12, 24])).toEqual([
    [12, 24],
    [24, 12],
    [24, 24],
  ])
  expect(sidesOf([12, undefined, 12])).toEqual([
    [24, 24],
    [24, 24],
    [24, 24],
  ])
})

test('what lies over the page takes no room', () => {
  expect(spacingOf([{ type: 7, componentCode: 'rvd_tuijian', span: 12 }], 0)).toEqual({
    width: '100%',
  })
})
