/*
 * Checks completeEntries, which joins entries that an operator saved with what a search returns
 * for their ids. The API modules are mocked, so each test sets the pair of response and error that
 * the search resolves to, and the real merging, filtering and reading of positions run on it.
 */
import { expect, test, vi } from 'vitest'
import { customGoodsSearchDaoDian, customGoodsSearchDianShang } from '#api/offers'
import { completeEntries } from './dataFetch'

vi.mock('#api/page', () => ({ getJsonData: vi.fn() }))
vi.mock('#api/offers', () => ({
  customGoodsSearchDaoDian: vi.fn(),
  customGoodsSearchDianShang: vi.fn(),
}))

test('chosen goods that are gone leave no empty card', async () => {
  const search = vi.mocked(customGoodsSearchDianShang)
  const chosen = [{ sourceId: '1' }, { sourceId: '2' }, { sourceId: '3', title: '茶' }]
  const titles = async () =>
    (await completeEntries('dianshang', chosen))?.rows.map(({ title }) => title)

  // Entry 1 is unknown and has no title, so it drops out; 2 takes the server's name and 3 keeps
  // its own.
  search.mockResolvedValue([{ status: 200, list: [{ id: '2', goodsName: '米' }] }, undefined])
  expect(await titles()).toEqual(['米', '茶'])
  search.mockResolvedValue([undefined, new Error('HTTP 500')])
  expect(await titles()).toEqual(['茶'])
  // This removes the one entry with a title of its own, so a failed search leaves no rows.
  chosen.pop()
  expect(await titles(), 'a failure is not an empty list').toBeUndefined()
})

test('an offer whose place nobody can read is listed like the others', async () => {
  const places = ['30.5,104.1', undefined, null, '', 30.5, { latitude: 30.5 }]
  const list = places.map((location, id) => ({ id: `${id}`, goodsName: '米', location }))
  vi.mocked(customGoodsSearchDaoDian).mockResolvedValue([{ status: 200, list }, undefined])
  const chosen = list.map(({ id }) => ({ sourceId: id }))
  const found = await completeEntries('daodian', chosen)
  expect(found!.rows.map(({ position }) => !!position)).toEqual([true, ...Array(5).fill(false)])
})
