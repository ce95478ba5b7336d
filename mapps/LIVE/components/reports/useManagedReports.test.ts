import { expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { queryReport } from '#api/moderator'
import { useManagedReports } from './useManagedReports'

vi.mock('#api/moderator', () => ({ queryReport: vi.fn() }))

const toReport = (id: number, publishTime?: number) => ({ id: `${id}`, content: '', publishTime })

// With pages of two, the first case reads 4 and 3, then goes on from 40 and gets 3 again, which is
// filtered out. In the second, a page without dates leaves the date at 30, and that ends the list.
test.each([
  ['among dated ones', [toReport(4, 40), toReport(3), toReport(2, 20), toReport(1, 10)]],
  ['at the end', [toReport(4, 40), toReport(3, 30), toReport(2), toReport(1)]],
])('the list ends though reports without a date stand %s', async (_, stored) => {
  vi.mocked(queryReport).mockImplementation(async ({ pageSize, publishDate = Infinity }) => {
    // Without a date nothing matches Infinity, so -1 + 1 starts at the first report.
    const later = stored.findIndex(({ publishTime }) => publishTime === publishDate) + 1
    return [{ list: structuredClone(stored.slice(later, later + pageSize)) } as never, undefined]
  })
  const { reports, load } = effectScope().run(useManagedReports)!
  let page = 0
  // The limit of 9 turns endless paging into a failed test instead of a hanging one.
  for (let more = true; more && page < 9;) {
    const answer = (await load(++page, 2))!
    reports.value = [...(page > 1 ? reports.value : []), ...answer.rows]
    more = answer.hasMore
  }
  expect(page).toBeLessThan(9)
  expect(reports.value.map(({ id }) => id)).toEqual(['4', '3', '2', '1'])
})
