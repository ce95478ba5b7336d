import { beforeEach, expect, test, vi } from 'vitest'
import { findNewPage, searchByLabel } from '#api/activities'
import { findEntries, type CalendarTab } from './activities'

vi.mock('#api/activities', () => ({ findNewPage: vi.fn(), searchByLabel: vi.fn() }))
vi.mock('#api/channels', () => ({}))

const records = (...ids: string[]) => ({ list: ids.map((id) => ({ id })) })
const all: CalendarTab = { id: 'all', name: '全部', siteId: 'site', isAll: true }
const sport: CalendarTab = { id: 'sport', name: '体育', siteId: 'site', alias: 'tiyu' }
const community = { ...sport, alias: 'ycyfwzq_hdzx_sqhd_custom' }

const shown = async (tab: CalendarTab) =>
  (await findEntries(tab, '2026-03-12'))?.map(({ record }) => record.id)

beforeEach(() => {
  vi.mocked(findNewPage)
    .mockReset()
    .mockResolvedValue([records('a1', 'a2'), undefined] as never)
})

test.each([
  ['fills up with what communities do', all, ['n1'], ['n1', 'a1']],
  ['asks no community when it has enough', all, ['n1', 'n2'], ['n1', 'n2']],
  ['leaves other tabs as short as they are', sport, ['n1'], ['n1']],
  ['knows the tab of the communities', community, ['n1'], ['a1', 'a2']],
])('%s', async (_, tab, news, expected) => {
  vi.mocked(searchByLabel).mockResolvedValue([records(...news), undefined] as never)
  expect(await shown(tab)).toEqual(expected)
  expect(findNewPage).toHaveBeenCalledTimes(expected.some((id) => id.startsWith('a')) ? 1 : 0)
})

test('shows the news alone when the communities do not answer', async () => {
  const log = vi.spyOn(console, 'error').mockImplementation(() => {})
  vi.mocked(searchByLabel).mockResolvedValue([records('n1'), undefined] as never)
  vi.mocked(findNewPage).mockResolvedValue([undefined, { message: 'late' }])
  expect(await shown(all)).toEqual(['n1'])
  expect(log).toHaveBeenCalledWith('调用 findNewPage 接口失败', { message: 'late' })
})
