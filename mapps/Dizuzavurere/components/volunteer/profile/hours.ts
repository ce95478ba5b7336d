const MOST = 9999

/** Hours of service from its minutes, to a tenth: 90 are "1.5". */
export function hoursOf(minutes: unknown) {
  const served = Number(minutes) || 0
  return served > 0 ? (served / 60).toFixed(1) : '0'
}

/** The same for a team, whose many members add up: whole from a thousand on, and at most "9999+". */
export function teamHoursOf(minutes: unknown) {
  const hours = (Number(minutes) || 0) / 60
  if (hours > MOST) return `${MOST}+`
  if (hours > MOST - 1) return String(MOST)
  return hours > 1000 ? String(Math.round(hours)) : hoursOf(minutes)
}
