/** A number in units of so many, with one decimal; none is "". */
const inUnits = (size: number, unit: string) => (count?: number) => {
  if (!count || count <= 0) return ''
  return count < size ? String(count) : `${(count / size).toFixed(1)}${unit}`
}

/** 1500 is "1.5k". */
export const formatNumber = inUnits(1000, 'k')

/** 12345 is "1.2w". */
export const formatNumber2 = inUnits(10_000, 'w')
