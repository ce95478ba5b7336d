/*
 * Checks where inserts land among rows, how distances read, and what becomes of chosen goods that
 * the server no longer knows. The goods search is mocked, so the last test sets each answer, while
 * the merging and filtering behind completeEntries run for real.
 */
import { expect, test, vi } from 'vitest'
import { customGoodsSearchDianShang } from '#api/commerce'
import { completeEntries } from '#dataFetch'
import { formatDistance } from '#distance'
import { buildDataEnhancers, withInserts } from '#inserts'

vi.mock('#api/page', () => ({ getJsonData: vi.fn() }))
vi.mock('#api/commerce', () => ({ customGoodsSearchDianShang: vi.fn() }))

const insert = (type: 'carousel' | 'live', position: number) => ({
  ...{ type, position, data: [{}], isEnhanced: true as const },
})
const rows = (length: number) => Array.from({ length }, (_, id) => ({ id }))
/**
 * Writes a list as a string: "+" for an insert, the id for a row.
 */
const drawn = (entries: object[]) =>
  entries.map((entry) => ('type' in entry ? '+' : (entry as { id: number }).id)).join('')

test('inserts stand on the first page, each counted after those before it', () => {
  // Position 2 counts the carousel already put in at 0, so only row 0 stands between the two.
  const both = [insert('carousel', 0), insert('live', 2)]
  expect(drawn(withInserts(rows(4), both, 10))).toBe('+0+123')
  // A position past the first page of 3 ends up right after that page.
  expect(drawn(withInserts(rows(5), [insert('live', 50)], 3))).toBe('012+34')
  expect(drawn(withInserts([], both, 10))).toBe('++')
})

// Sorts count from one, so 3 gives position 2, and what is no number gives 0. A carousel without
// an address and a live block switched off are both left out.
test.each([
  [{ showCarousel: 1, carouselAddress: '/a', carouselSort: 3 }, [2]],
  [{ showCarousel: 1, carouselAddress: '/a', carouselSort: 'x' }, [0]],
  [{ showCarousel: 1, showLive: 0, liveAddress: '/b' }, []],
])('%j stands at %j', (settings, positions) =>
  expect(buildDataEnhancers(settings).map(({ position }) => position)).toEqual(positions),
)

test('distances are whole metres, from a kilometre on with one decimal', () => {
  const here = { latitude: 25, longitude: 102 }
  expect(formatDistance(here, { latitude: 25.005, longitude: 102 })).toBe('556m')
  expect(formatDistance(here, { latitude: 25.02, longitude: 102 })).toBe('2.2km')
  expect(formatDistance(here)).toBe('')
})

test('chosen goods that are gone leave no empty card', async () => {
  const search = vi.mocked(customGoodsSearchDianShang)
  const chosen = [{ sourceId: '1' }, { sourceId: '2' }, { sourceId: '3', title: '茶' }]
  const titles = async () => (await completeEntries('dianshang', chosen))?.map(({ title }) => title)

  search.mockResolvedValue([{ status: 200, list: [{ id: '2', goodsName: '米' }] }, undefined])
  expect(await titles()).toEqual(['米', '茶'])
  search.mockResolvedValue([undefined, new Error('HTTP 500')])
  expect(await titles()).toEqual(['茶'])
  // With the only entry that has a title of its own gone, nothing is left to show.
  chosen.pop()
  expect(await titles(), 'a failure is not an empty list').toBeUndefined()
})
