import { expect, test } from 'vitest'
import type { ColumnLive } from '#api/live'
import { filmOf, merge } from './columnLives'

const live = (more: object) =>
  ({
    liveCoverImg: 'cover',
    hlsUrl: 'stream',
    reviewUrl: 'replay',
    preCoverVideo: 'trailer',
    preCoverImg: 'poster',
    ...more,
  }) as ColumnLive

test.each([
  [{ liveState: 2 }, { source: 'stream', isLive: true, cover: 'cover' }],
  [{ liveState: 3 }, { source: 'replay', isLive: false, cover: 'cover' }],
  [
    { liveState: 1, preResourceType: 2 },
    { source: 'trailer', isLive: false, cover: 'cover' },
  ],
  [
    { liveState: 1, preResourceType: 1 },
    { source: '', isLive: false, cover: 'poster' },
  ],
  [
    { liveState: 1, preCoverImg: '' },
    { source: '', isLive: false, cover: 'cover' },
  ],
  [{ liveState: 5 }, undefined],
])('of a live with %o one sees %o', (more, film) => {
  expect(filmOf(live(more))).toEqual(film)
})

test('a live that both lists have stands once, where the first one has it', () => {
  const lives = (...ids: number[]) => ids.map((id) => live({ id }))
  expect(merge(lives(1, 2), lives(2, 3)).map(({ id }) => id)).toEqual([1, 2, 3])
})
