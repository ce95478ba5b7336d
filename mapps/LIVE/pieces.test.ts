/*
 * Tests how readPieces turns published pieces into pages, with getJsonData replaced by a lookup in
 * files. publish fills that with consecutive numbers, manifest names its addresses, and upTo
 * builds the expected rows. Page 2 is asked for after page 1, which settles where it starts.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { getJsonData } from '#http'
import { readPieces } from './pieces'

vi.mock('#http', () => ({ getJsonData: vi.fn() }))

/** What lies at each address. */
let files: Record<string, unknown>

// Set anew each time, since one test puts its own implementation in place.
beforeEach(() => {
  files = {}
  vi.mocked(getJsonData).mockImplementation(async (url = '') =>
    url in files ? [{ data: files[url] } as never, undefined] : [undefined, {} as never],
  )
})

/** Publishes numbers from 1 on in pieces of some sizes. */
function publish(...sizes: number[]) {
  // Runs on across pieces: publish(4, 4) puts 1 to 4 at '0' and 5 to 8 at '1'.
  let last = 0
  files = Object.fromEntries(
    sizes.map((size, at) => [`${at}`, Array.from({ length: size }, () => ++last)]),
  )
}
/**
 * Integer-like keys are listed in ascending order, so the oldest piece comes first.
 */
const manifest = async () => ({
  data: { piecewiseList: Object.keys(files).map((jsonUrl) => ({ jsonUrl })) },
})
const upTo = (last: number, from = 1) => Array.from({ length: last - from + 1 }, (_, n) => from + n)

test.each([
  { oldestFirst: false, pages: [upTo(20, 9).reverse(), upTo(8).reverse()] },
  { oldestFirst: true, pages: [upTo(12), upTo(20, 13)] },
])('pages hold whole pieces, oldest first: $oldestFirst', async ({ oldestFirst, pages }) => {
  // Two pieces give 8 rows, short of 10, so page 1 takes a third and holds 12.
  publish(4, 4, 4, 4, 4)
  const load = readPieces({ manifest, oldestFirst })
  expect(await load(1, 10)).toEqual({ rows: pages[0], hasMore: true })
  expect(await load(2, 10)).toEqual({ rows: pages[1], hasMore: false })
})

test('a piece that failed is asked for again, and nothing is lost or comes twice', async () => {
  publish(6, 6, 6, 6)
  const load = readPieces({ manifest })
  await load(1, 10)
  // Page 1 used pieces 3 and 2. Page 2 reads 1, then fails at 0, and must drop both so that the
  // retry starts at 1 again.
  const { 0: lost, ...rest } = files
  files = rest
  expect(await load(2, 10)).toBeUndefined()
  files = { ...rest, 0: lost }
  expect(await load(2, 10)).toEqual({ rows: upTo(12).reverse(), hasMore: false })
})

test('a piece that is gone closes nothing, and the newest may be written a moment later', async () => {
  publish(6, 6, 6, 6)
  const missing = new Set(['1', '3'])
  // Fetched before the mock is replaced, or the new one would call itself.
  const read = vi.mocked(getJsonData).getMockImplementation()!
  vi.mocked(getJsonData).mockImplementation(async (url = '') =>
    missing.has(url) ? [undefined, { response: { status: 404, data: '' } }] : read(url),
  )
  const load = readPieces({ manifest })
  // Falls within the 1000 ms that the reader waits before it reads an empty newest piece again.
  setTimeout(() => missing.delete('3'), 500)
  expect(await load(1, 10)).toEqual({ rows: upTo(24, 13).reverse(), hasMore: true })
  expect(await load(2, 10)).toEqual({ rows: upTo(6).reverse(), hasMore: false })
})

test('what is published while somebody reads moves nothing into another page', async () => {
  publish(10, 10, 10)
  const load = readPieces({ manifest })
  await load(1, 10)
  publish(10, 10, 10, 10)
  // Page 2 still counts in the three pieces known since page 1; asking for page 1 again brings in
  // the fourth.
  expect(await load(2, 10)).toEqual({ rows: upTo(20, 11).reverse(), hasMore: true })
  expect(await load(1, 10)).toEqual({ rows: upTo(40, 31).reverse(), hasMore: true })
})

test('a list without pieces is empty, one without a manifest failed', async () => {
  expect(await readPieces({ manifest: async () => ({ data: {} }) })(1, 10)).toEqual({
    rows: [],
    hasMore: false,
  })
  expect(await readPieces({ manifest: async () => undefined })(1, 10)).toBeUndefined()
})
