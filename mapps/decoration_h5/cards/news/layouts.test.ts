/*
 * Pins down which component `getCurrentLayout` picks for a kind of content and its pattern, and
 * when it picks none.
 */
import { expect, test } from 'vitest'
import { getCurrentLayout } from './layouts'

/**
 * Components with `<script setup>` carry their file's name as `__name`, so a renamed layout file
 * fails here.
 */
const nameOf = (data?: object) =>
  (getCurrentLayout({ data } as never) as { __name?: string } | undefined)?.__name

test.each([
  ['an article with one picture', 1, 1, 'OnePicText'],
  ['an article with a flat picture', 1, 2, 'BigPic169'],
  ['an article as a topic', 1, 6, 'TopicLayout'],
  ['an article with a pattern that nobody knows', 1, 7, undefined],
  ['an article as its carousel picture', 1, 20, 'CustomLayout'],
  ['a picture set with a large picture', 2, 10, 'BigPic169'],
  ['a film with a large picture', 4, 10, 'NewsItemVideo'],
  ['a film with one picture', 4, 1, 'OnePicText'],
  ['a topic, whatever its pattern', 6, 4, 'TopicLayout'],
  ['an article of a media account', 11, 3, 'ThreePicText'],
  ['a snapshot with one picture', 13, 1, 'OnePicText'],
  ['a snapshot as a film', 13, 8, undefined],
  ['a live', 17, 1, undefined],
  ['a content without kind', undefined, 1, undefined],
])('%s', (_what, contentType, mListpattern, layout) => {
  expect(nameOf({ contentType, mListpattern })).toBe(layout)
})

// `showType` is compared strictly: the text '2' finds the topic layout, the number 2 finds
// nothing.
test.each([
  [1, undefined, undefined],
  [2, undefined, 'HorizontalVideo'],
  [3, undefined, 'VerticalVideo'],
  [4, undefined, undefined],
  [5, '2', 'CardTopicPicText'],
  [5, 2, undefined],
])('a style card of type %s that shows %s', (cardType, showType, layout) => {
  // Pattern 1 would give `OnePicText` to an article; here it shows that style cards ignore their
  // pattern.
  expect(nameOf({ contentType: 20, mListpattern: 1, cardType, showType })).toBe(layout)
})

test('a record without content has no layout', () => {
  expect(nameOf()).toBeUndefined()
})
