import type { RegionTreeNode } from '#api/areas'
import type { ServiceRegion } from '#api/orders'

const FIRST = 1
const SECOND = 2
const THIRD = 3

const regionOf = (
  regionLevel: number,
  first: RegionTreeNode,
  second?: RegionTreeNode,
  third?: RegionTreeNode,
): ServiceRegion => ({
  regionLevel,
  regionFirst: first.name,
  regionFirstCode: first.code,
  regionSecond: second?.name ?? '',
  regionSecondCode: second?.code ?? '',
  regionThird: third?.name ?? '',
  regionThirdCode: third?.code ?? '',
})

/**
 * The regions that were ticked below one of the first level, in as few entries as say the same: all of
 * its parts are that one as a whole.
 */
export function regionsOf(
  first: RegionTreeNode | undefined,
  seconds: string[],
  thirds: string[],
): ServiceRegion[] {
  const below = first?.childrens ?? []
  const ticked = below.filter(({ code }) => seconds.includes(code))
  if (!first || !ticked.length) return []
  if (ticked.length > 1) {
    return ticked.length === below.length
      ? [regionOf(FIRST, first)]
      : ticked.map((second) => regionOf(SECOND, first, second))
  }
  const second = ticked[0]!
  const parts = second.childrens ?? []
  const some = parts.filter(({ code }) => thirds.includes(code))
  return some.length && some.length < parts.length
    ? some.map((third) => regionOf(THIRD, first, second, third))
    : [regionOf(SECOND, first, second)]
}
