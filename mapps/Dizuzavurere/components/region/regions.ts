import { getAreaTree, type Region, type RegionTreeNode } from '#api/areas'

/** A region that somebody has chosen. */
export interface ChosenRegion {
  /** Of the deepest level that is chosen; empty for all regions together. */
  code: string
  /** The names of its levels in one. */
  text: string
  /** 1 to 3, or 0 for all regions together. */
  level: number
  /** As records and forms name it. */
  region: Required<Region>
}

const DEPTH = 3

/** Leaves it at the level above. */
const ALL = '不限'

let tree: RegionTreeNode[] | undefined

/** The city's regions, asked for once; nothing when they can't be had. */
export async function loadRegions() {
  tree ??= (await getAreaTree())[0]?.areas
  return tree
}

/** What can be chosen below the last region of a way down, and with `all` that one as a whole. */
export function regionsBelow(regions: RegionTreeNode[], way: RegionTreeNode[], all: boolean) {
  const last = way[way.length - 1]
  const below = last ? (last.childrens ?? []) : regions
  return all ? [{ code: last?.code ?? '', name: ALL }, ...below] : below
}

export const isLowest = (way: RegionTreeNode[]) =>
  way.length === DEPTH || !way[way.length - 1]?.childrens?.length

/** The way down to the region with a code; empty when there is none. */
export function wayTo(code: string, regions: RegionTreeNode[] = []): RegionTreeNode[] {
  for (const region of regions) {
    if (region.code === code) return [region]
    const below = wayTo(code, region.childrens)
    if (below.length) return [region, ...below]
  }
  return []
}

/** @param all what all regions together are called */
export function readWay(way: RegionTreeNode[], all = ''): ChosenRegion {
  const named = way.filter(({ name }) => name !== ALL)
  const [first, second, third] = named
  return {
    code: named[named.length - 1]?.code ?? '',
    text: named.map(({ name }) => name).join('') || all,
    level: named.length,
    region: {
      regionFirst: first?.name ?? '',
      regionFirstCode: first?.code ?? '',
      regionSecond: second?.name ?? '',
      regionSecondCode: second?.code ?? '',
      regionThird: third?.name ?? '',
      regionThirdCode: third?.code ?? '',
    },
  }
}

/** The region that a record names, as a form has it; nothing when it names none. */
export function regionOf(record: Region): ChosenRegion | undefined {
  const textOf = (name: keyof Region) => record[name] ?? ''
  const region = {
    regionFirst: textOf('regionFirst'),
    regionFirstCode: textOf('regionFirstCode'),
    regionSecond: textOf('regionSecond'),
    regionSecondCode: textOf('regionSecondCode'),
    regionThird: textOf('regionThird'),
    regionThirdCode: textOf('regionThirdCode'),
  }
  const text = region.regionFirst + region.regionSecond + region.regionThird
  if (!text) return
  const { regionFirstCode, regionSecondCode, regionThirdCode } = region
  const codes = [regionFirstCode, regionSecondCode, regionThirdCode].filter(Boolean)
  return { code: codes[codes.length - 1] ?? '', text, level: codes.length, region }
}
