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
  const { regionFirst = '', regionSecond = '', regionThird = '' } = record
  const { regionFirstCode = '', regionSecondCode = '', regionThirdCode = '' } = record
  const codes = [regionFirstCode, regionSecondCode, regionThirdCode].filter(Boolean)
  const text = regionFirst + regionSecond + regionThird
  if (!text) return
  return {
    code: codes[codes.length - 1] ?? '',
    text,
    level: codes.length,
    region: {
      ...{ regionFirst, regionSecond, regionThird },
      ...{ regionFirstCode, regionSecondCode, regionThirdCode },
    },
  }
}
