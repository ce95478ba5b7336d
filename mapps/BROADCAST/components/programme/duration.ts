const HOUR = 3600 // seconds
const twoDigits = (number: number) => String(number).padStart(2, '0')

/** Formats a duration as "59:59" or "01:00:00". */
export function formatDuration(milliseconds: unknown): string {
  if (typeof milliseconds !== 'number' || !(milliseconds >= 0)) return '00:00'
  const seconds = Math.floor(milliseconds / 1000)
  const hours = Math.floor(seconds / HOUR)
  const parts = [Math.floor((seconds % HOUR) / 60), seconds % 60]
  return (hours ? [hours, ...parts] : parts).map(twoDigits).join(':')
}

/** Returns the played part of an episode in per cent. Can exceed 100. */
export const playedPercentOf = (progress = 0, length = 0) =>
  length > 0 ? Math.floor((progress / length) * 100) : 0
