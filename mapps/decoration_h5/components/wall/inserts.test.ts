import { expect, test, vi } from 'vitest'
import { buildDataEnhancers, withInserts } from './inserts'

vi.mock('#api/page', () => ({ getJsonData: vi.fn() }))

const insert = (type: 'carousel' | 'live', position: number) => ({
  ...{ type, position, data: [{}], isEnhanced: true as const },
})
const rows = (length: number) => Array.from({ length }, (_, id) => ({ id }))
const drawn = (entries: object[]) =>
  entries.map((entry) => ('type' in entry ? '+' : (entry as { id: number }).id)).join('')

test('inserts stand on the first page, each counted after those before it', () => {
  const both = [insert('carousel', 0), insert('live', 2)]
  expect(drawn(withInserts(rows(4), both, 10))).toBe('+0+123')
  expect(drawn(withInserts(rows(5), [insert('live', 50)], 3))).toBe('012+34')
  expect(drawn(withInserts([], both, 10))).toBe('++')
})

test.each([
  [{ showCarousel: 1, carouselAddress: '/a', carouselSort: 3 }, [2]],
  [{ showCarousel: 1, carouselAddress: '/a', carouselSort: 'x' }, [0]],
  [{ showCarousel: 1, showLive: 0, liveAddress: '/b' }, []],
])('%j stands at %j', (settings, positions) =>
  expect(buildDataEnhancers(settings).map(({ position }) => position)).toEqual(positions),
)
