/** How a viewer stands in a draw: it can be joined, was joined, was won, or passed without a prize. */
export type Standing = 'open' | 'joined' | 'won' | 'missed'

const WON = 1
const NOT_JOINED = -1

/**
 * Who takes part has neither won nor lost before the draw, even when nobody can join any more.
 *
 * @param left milliseconds in which it can be joined
 * @param result of the viewer, by the server; nothing while that isn't known
 */
export function standingOf(left: number, isDrawn: boolean, result?: number): Standing | undefined {
  if (result === undefined) return
  if (isDrawn) return result === WON ? 'won' : 'missed'
  if (result !== NOT_JOINED) return 'joined'
  return left > 0 ? 'open' : 'missed'
}

/** Milliseconds as minutes and seconds, with hours from one hour on. */
export function countdownOf(left: number) {
  const seconds = Math.floor(left / 1000)
  const parts = [Math.floor(seconds / 60) % 60, seconds % 60]
  if (seconds >= 3600) parts.unshift(Math.floor(seconds / 3600))
  return parts.map((part) => String(part).padStart(2, '0')).join(':')
}
