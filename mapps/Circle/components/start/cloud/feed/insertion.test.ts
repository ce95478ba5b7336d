/*
 * Checks how recommendations become cards, how cards are dealt to pages and where they stand among
 * posts. Dealing keeps state between calls, so each test makes a dealer of its own and asks it for
 * pages in a chosen order.
 */
import { expect, test } from 'vitest'
import { cardsOf, dealCards, insertCards, type Recommended } from './insertion'

const entries = (count: number): Recommended[] =>
  Array.from({ length: count }, (_, id) => ({ id: `${id}` }))

/**
 * Of ten entries the last is left over, as three cards hold nine; four entries give a card of
 * three and one of one.
 */
const cards = cardsOf({ 记者发现: entries(10), 节目推荐: entries(4), 圈友发现: [] })

test('kinds take turns, three entries to a card and three cards of a kind at most', () => {
  expect(cards.map(({ name, list }) => `${name}${list.length}`)).toEqual([
    '记者发现3',
    '节目推荐3',
    '记者发现3',
    '节目推荐1',
    '记者发现3',
  ])
})

// Each `at` maps a row to a card's index in `cards`. The second place is 5 + 6 = 11, counting the
// first card: ten posts and one card just reach it, seven don't.
test.each([
  { posts: 10, page: 1, at: { 5: 0, 11: 1 } },
  { posts: 10, page: 2, at: { 5: 2, 11: 3 } },
  { posts: 10, page: 3, at: { 5: 4 } },
  { posts: 10, page: 4, at: {} },
  { posts: 7, page: 2, at: { 5: 2 } },
  { posts: 5, page: 1, at: { 5: 0 } },
  { posts: 4, page: 1, at: {} },
])('page $page with $posts posts has its own cards', ({ posts, page, at }) => {
  const deal = dealCards()
  // Earlier pages have to be dealt first, since a page leaves out only what those hold.
  for (let before = 1; before < page; before++) deal(before, cards)
  const rows = insertCards(Array(posts).fill('post'), deal(page, cards))
  const found = rows.flatMap((row, place) => (row === 'post' ? [] : [[place, cards.indexOf(row)]]))
  expect(Object.fromEntries(found)).toEqual(at)
  expect(rows).toHaveLength(posts + found.length)
})

test('cards that come late stand on the next page, none twice, and those of a page stay when it is asked again', () => {
  const deal = dealCards()
  const names = (page: number, cards: ReturnType<typeof cardsOf>) =>
    deal(page, cards).map(({ name, list }) => `${name}${list[0]!.id}`)
  const early = cardsOf({ 记者发现: [], 节目推荐: entries(4), 圈友发现: [] })
  expect(names(1, early)).toEqual(['节目推荐0', '节目推荐3'])
  expect(names(2, early)).toEqual([])
  // Cards are told apart by kind and first entry, so the two that page 1 holds are recognised
  // although these are new objects.
  expect(names(2, cards)).toEqual(['记者发现0', '记者发现3'])
  expect(names(3, cards)).toEqual(['记者发现6'])
  expect(names(1, cards)).toEqual(['记者发现0', '节目推荐0'])
})
