/*
 * Checks which channel entries count as films with a cover, and that lives are read from whatever
 * shape an answer has.
 */
import { expect, test } from 'vitest'
import type { NewsRecord } from '#api/channels'
import { filmsOf } from './films'
import { livesIn } from './lives'

const entry = (id: number, contentType: number, cover: object) =>
  ({ id: String(id), contentType, data: { id: String(id), title: '', ...cover } }) as NewsRecord

test('of a channel the first ten films that have a cover are shown', () => {
  // Entry 1 has the wrong type and entry 2 no cover. Entries 3 to 13 are left, eleven in all, so
  // the limit of ten cuts off 13.
  const list = [
    entry(1, 1, { mCoverImg_s: 'a.jpg' }),
    entry(2, 4, {}),
    entry(3, 4, { mCoverImg1_s: 'second.jpg' }),
    ...Array.from({ length: 10 }, (_, index) => entry(index + 4, 4, { mCoverImg_s: 'a.jpg' })),
  ]
  const films = filmsOf(list)
  expect(films.map(({ id }) => Number(id))).toEqual([3, 4, 5, 6, 7, 8, 9, 10, 11, 12])
  expect(films[0]!.data.mCoverImg_s).toBe('second.jpg')
})

// Gaps such as an empty text or null are dropped, and a lone object becomes a list of one.
test.each([
  ['a list with gaps', [{ id: '1' }, '', null], 1],
  ['a single one', { id: '1' }, 1],
  ['nothing', undefined, 0],
])('lives come as %s', (_, found, length) => expect(livesIn(found)).toHaveLength(length))
