/*
 * Checks which layout number is chosen for an item from its kind, its pattern and, for style
 * cards, its card and show types. Both tables run through one helper that fills in an id and a
 * title, and a last test turns on the showing of films as pictures.
 */
import { expect, test } from 'vitest'
import { chooseLayout } from './layout'

/**
 * Unknown values let the rows pass text where a number is expected.
 */
type Fields = Partial<Record<'contentType' | 'mListpattern' | 'cardType' | 'showType', unknown>>

const choose = (fields: Fields, filmsAsPictures?: boolean) =>
  chooseLayout({ id: 'a', title: '', ...fields } as never, filmsAsPictures)

test.each([
  ['an article with one picture', 1, 1, 1],
  ['an article with a large picture', 1, 10, 10],
  ['an article without pattern', 1, undefined, 0],
  ['a picture set with a large picture', 2, 10, 10],
  ['a kind without name', 3, 3, 3],
  ['a film', 4, 8, 8],
  ['a film with a large picture', 4, 10, 8],
  ['a film with one picture', 4, 1, 1],
  ['a topic', 6, 4, 4],
  ['an article of a media account', 11, 3, 3],
  ['a film of a media account', 14, 8, 8],
  ['a recording of a media account', 15, 1, 1],
  ['a snapshot with one picture', 13, 1, 1],
  ['a snapshot as a film', 13, 8, 504],
  ['a snapshot with another pattern', 13, 10, 0],
  ['a live', 17, 1, 0],
  ['a content without kind', undefined, 1, 0],
])('%s', (_what, contentType, mListpattern, layout) => {
  expect(choose({ contentType, mListpattern })).toBe(layout)
})

// The pattern is 1 in all rows and never decides. Types are compared without conversion: card type
// '2' as text finds no layout, and card type 5 needs the text '2', not the number.
test.each([
  [1, undefined, 20010],
  [2, undefined, 202],
  [3, undefined, 203],
  [4, undefined, 204],
  [5, '2', 2052],
  [5, 2, 0],
  [5, '1', 0],
  ['2', undefined, 0],
  [6, '2', 0],
])('a style card of type %s that shows %s', (cardType, showType, layout) => {
  expect(choose({ contentType: 20, mListpattern: 1, cardType, showType })).toBe(layout)
})

test('where films are shown as pictures, one with a large picture stays a film', () => {
  expect(choose({ contentType: 4, mListpattern: 8 }, true)).toBe(1)
  // Only pattern 8 turns into a picture; 10 is still drawn as film layout 8.
  expect(choose({ contentType: 4, mListpattern: 10 }, true)).toBe(8)
  expect(choose({ contentType: 14, mListpattern: 8 }, true)).toBe(8)
})
