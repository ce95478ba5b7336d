const HOUR = 3600
const twoDigits = (number: number) => String(number).padStart(2, '0')

/** How long something lasts, as "59:59" or "01:00:00". */
export function formatLength(milliseconds: unknown): string {
  if (typeof milliseconds !== 'number' || !(milliseconds >= 0)) return '00:00'
  const seconds = Math.floor(milliseconds / 1000)
  const hours = Math.floor(seconds / HOUR)
  const parts = [Math.floor((seconds % HOUR) / 60), seconds % 60]
  return (hours ? [hours, ...parts] : parts).map(twoDigits).join(':')
}

/** How much of an episode was heard, in whole per cent. */
export const percentPlayed = (progress = 0, length = 0) =>
  length > 0 ? Math.floor((progress / length) * 100) : 0
