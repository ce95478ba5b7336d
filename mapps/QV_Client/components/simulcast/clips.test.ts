/*
 * Checks how a search is read from the text of an address, and how clips are found by a search, by
 * a programme's day or in the address itself. The service is mocked. Throughout, null means that
 * there is nothing, undefined that the text or the call failed.
 */
import { expect, test, vi } from 'vitest'
import { getCameoList, search } from '#api/programme'
import { findClips, readSearch } from './clips'

vi.mock('#api/programme', () => ({ getCameoList: vi.fn(), search: vi.fn() }))

/**
 * The bare percent sign makes decodeURIComponent throw on the plain JSON, so that text must be
 * readable without decoding.
 */
const words = { keyword: '100%', code: 'news', startDate: '2027-01-01', endDate: '', currentId: 7 }

// In the third row, time and id stand for startDate and currentId, and the absent endDate becomes
// empty. The fourth decodes to a lone brace, which isn't JSON; the fifth is JSON but no object.
test.each([
  [JSON.stringify(words), words],
  [encodeURIComponent(JSON.stringify(words)), words],
  ['{"keyword":"100%","code":"news","time":"2027-01-01","id":7}', words],
  ['%7B', undefined],
  ['"news"', undefined],
  ['', undefined],
])('the search in %j', (text, found) => {
  expect(readSearch(text)).toEqual(found)
})

const nowhere = { programId: '', period: '', data: '' }

test('an episode has its day and film wherever the search puts them', async () => {
  const times = { date: 1_798_844_400_000, publishTime: '2027-01-02 07:00:00' }
  // The id is text here but a number in the search, and they must still match.
  const hit = { id: '7', title: '<em>早</em>', ...times, videoUrl: 'film' }
  vi.mocked(search).mockResolvedValue([{ status: '200', list: [{ id: 6 }, hit] }, undefined])
  expect(await findClips({ ...nowhere, search: words })).toMatchObject({
    list: [{ id: '7', period: '2027-01-02', path: 'film' }],
    isEpisode: true,
  })
  expect(await findClips({ ...nowhere, search: { ...words, currentId: 8 } })).toBe(null)
})

test('a refused call is no empty list', async () => {
  vi.mocked(getCameoList).mockResolvedValue([undefined, { status: '500' }])
  const query = { programId: '1', period: '2027-01-02', data: '' }
  expect(await findClips(query)).toBe(undefined)
  // An answer without a list counts as empty, not as failed.
  vi.mocked(getCameoList).mockResolvedValue([{ status: '200' }, undefined])
  expect(await findClips(query)).toBe(null)
})

test('clips can come with the address', async () => {
  const clip = { id: 1, title: '早', path: 'film' }
  const read = (data: unknown) => findClips({ ...nowhere, data: JSON.stringify(data) })
  expect(await read([clip])).toEqual({ list: [clip], isEpisode: false })
  // A single object instead of a list is taken as a whole episode.
  expect(await read(clip)).toEqual({ list: [clip], isEpisode: true })
  expect(await read([])).toBe(null)
})
