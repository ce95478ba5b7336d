/*
 * Checks how `withInserts` puts pictures and lives among a list's records, and which positions
 * `buildDataEnhancers` reads from the settings. Timers are faked, so the wait of the first page
 * passes at once.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { getJsonData } from '#api/page'
import { buildDataEnhancers, withInserts } from './inserts'

vi.mock('#api/page', () => ({ getJsonData: vi.fn() }))
beforeEach(() => {
  vi.useFakeTimers()
})
afterEach(() => {
  vi.useRealTimers()
})

const both = {
  showCarousel: 1,
  carouselAddress: '/100',
  carouselSort: 1,
  showLive: 1,
  liveAddress: '/5000',
  liveSort: 3,
}
const drawn = (entries: object[]) =>
  entries.map((entry) => ('type' in entry ? '+' : (entry as { id: number }).id)).join('')

test('a first page waits a little for what stands among it, and what comes later joins below', async () => {
  // The address says how long its answer takes: `/100` comes after 100 milliseconds, within the
  // patience of 800, and `/5000` long after it.
  vi.mocked(getJsonData).mockImplementation(async (address) => {
    await new Promise((go) => setTimeout(go, Number(address.slice(1))))
    return [{ status: 200, list: [{}] }, undefined]
  })
  const late: object[] = []
  const pageOf = async (number: number) => [0, 1, 2].map((id) => ({ id: number * 10 + id }))
  const open = (settings: object) => withInserts<object>(pageOf, settings, (one) => late.push(one))
  const shown = async (settings: object, number = 1) => {
    const page = open(settings)(number, 3)
    await vi.advanceTimersByTimeAsync(1000)
    return page
  }

  const first = (await shown(both)) as { rows: object[]; hasMore: boolean }
  expect([drawn(first.rows), first.hasMore, late.length]).toEqual(['+101112', true, 0])
  await vi.advanceTimersByTimeAsync(5000)
  expect(drawn(late)).toBe('+')

  // Both are in time now. The carousel goes in at 0 first, so position 2 of the live counts it:
  // carousel, 10, live, 11, 12.
  const quick = (await shown({ ...both, liveAddress: '/0' })) as { rows: object[] }
  expect(drawn(quick.rows)).toBe('+10+1112')
  // Later pages pass through as the plain array that `pageOf` returns, without `rows`.
  expect(drawn((await shown(both, 2)) as object[])).toBe('202122')
})

// Sorts count from 1 and positions from 0, so 3 gives 2. A sort of 0 counts as 1, and a kind that
// is switched off or has no address is left out.
test.each([
  [{ showCarousel: 1, carouselAddress: '/a', carouselSort: 3 }, [2]],
  [{ showCarousel: 1, carouselAddress: '/a', carouselSort: 0 }, [0]],
  [{ showCarousel: 1, showLive: 0, liveAddress: '/b' }, []],
])('%j stands at %j', (settings, positions) =>
  expect(buildDataEnhancers(settings).map(({ position }) => position)).toEqual(positions),
)
