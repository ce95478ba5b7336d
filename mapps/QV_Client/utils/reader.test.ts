/*
 * Exercises what is kept in local storage for each reader, and the check for a reader's own media
 * account. Who is logged in comes from the user store, so tests switch readers through
 * updateUserInfo.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import type { NewsRecord } from '#api/news'
import { useUserStore } from '#stores/user'
import {
  addReadHistory,
  getReadHistory,
  getUserStorage,
  isOwnMedia,
  removeReadHistory,
  setUserStorage,
} from './reader'

const article = (id: string) =>
  ({ id, contentType: 1, data: { id, title: `第${id}条` } }) as NewsRecord
const read = () => getReadHistory().map(({ id }) => id)

// Each test starts as reader u1; a test that changes the reader leaves that to be undone here.
beforeEach(() => {
  localStorage.clear()
  useUserStore().updateUserInfo({ id: 'u1' })
})

test('what was read last stands first, once, and belongs to the reader alone', () => {
  for (const id of ['1', '2', '3', '1']) addReadHistory(article(id))
  expect(read()).toEqual(['1', '3', '2'])
  expect(Date.now() - Number(getReadHistory()[0]!.data.readTime)).toBeLessThan(1000)
  removeReadHistory(article('3'))
  expect(read()).toEqual(['1', '2'])

  useUserStore().updateUserInfo({ id: 'u2' })
  expect(read()).toEqual([])
  // With nobody logged in, adding does nothing and the history reads as empty.
  useUserStore().updateUserInfo()
  addReadHistory(article('4'))
  expect(read()).toEqual([])
})

test('in a full storage the oldest entries make room', () => {
  for (let id = 0; id < 30; id++) addReadHistory(article(String(id)))
  const kept = { key: 'u1_read_history', text: localStorage.getItem('u1_read_history')! }
  // The limit is the size of the 30 entries already there, so one more can't fit. The 31 are then
  // cut to 27, a tenth at a time from the old end, until the write succeeds.
  const space = kept.text.length
  vi.stubGlobal('localStorage', {
    getItem: (key: string) => (key === kept.key ? kept.text : null),
    setItem: (_key: string, text: string) => {
      if (text.length > space) throw new DOMException('', 'QuotaExceededError')
      kept.text = text
    },
  })
  addReadHistory(article('new'))
  expect(read().slice(0, 2)).toEqual(['new', '29'])
  expect(read().length).toBeGreaterThan(20)
})

test('what is kept for the reader is not what is kept for everybody', () => {
  setUserStorage('size', 2)
  setUserStorage('size', 3, false)
  expect([getUserStorage('size'), getUserStorage('size', false)]).toEqual([2, 3])
  useUserStore().updateUserInfo()
  // Without a reader nothing is written, so the value kept for everybody stays 3.
  setUserStorage('size', 4)
  expect([getUserStorage('size'), getUserStorage('size', false)]).toEqual([null, 3])
})

// A filled mediaList decides alone, even against a matching mediaId; an empty one falls back to
// mediaId.
test.each([
  [{ mediaId: 'a' }, true],
  [{ mediaId: 'a', mediaList: [] }, true],
  [{ mediaId: 'a', mediaList: [{ mediaId: 'b' }] }, false],
  [{ mediaList: [{ mediaId: 'b' }, { mediaId: 'a' }] }, true],
  [{}, false],
])('of %o the account a is the own one: %s', (accounts, own) => {
  useUserStore().updateUserInfo({ id: 'u1', ...accounts })
  expect(isOwnMedia('a')).toBe(own)
})
