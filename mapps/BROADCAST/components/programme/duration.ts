const HOUR = 3600 // seconds
const toTwoDigits = (number: number) => String(number).padStart(2, '0')

/** Formats a duration as "59:59" or "01:00:00". Returns "00:00" if the server sent no valid number. */
export function formatDuration(milliseconds: unknown): string {
  if (typeof milliseconds !== 'number' || !(milliseconds >= 0)) return '00:00'
  const seconds = Math.floor(milliseconds / 1000)
  const hours = Math.floor(seconds / HOUR)
  const minutesAndSeconds = [Math.floor((seconds % HOUR) / 60), seconds % 60]
  const parts = hours ? [hours, ...minutesAndSeconds] : minutesAndSeconds
  return parts.map(toTwoDigits).join(':')
}

/** Returns how much of an episode was played, in per cent. Can exceed 100. */
export const playedPercentOf = (playedTime = 0, length = 0) =>
  length > 0 ? Math.floor((playedTime / length) * 100) : 0
