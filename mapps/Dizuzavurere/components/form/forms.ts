import { toast } from 'kit/toast'
import type { Region } from '#api/areas'
import type { ChosenRegion } from '#components/region/regions'

/** Says what is missing or wrong in a form, the first thing alone; tells whether nothing is. */
export function passes(checks: [isWrong: unknown, problem: string][]) {
  const found = checks.find(([isWrong]) => isWrong)
  if (found) toast(found[1])
  return !found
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
