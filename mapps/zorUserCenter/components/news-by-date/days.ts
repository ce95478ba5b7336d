const WEEKDAYS = ['Sun', 'Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Sat']

export const MONTHS = [
  'January',
  'February',
  'March',
  'April',
  'May',
  'June',
  'July',
  'August',
  'September',
  'October',
  'November',
  'December',
]

/** The first day that has news. */
export const FIRST = new Date(2017, 0, 1)

/** Days between two, whatever summer time does in between. */
const between = (from: Date, to: Date) =>
  Math.round(
    (Date.UTC(to.getFullYear(), to.getMonth(), to.getDate()) -
      Date.UTC(from.getFullYear(), from.getMonth(), from.getDate())) /
      86_400_000,
  )

/** All days from the end of this week back to the first, by their places. */
export function timelineOf(now: Date) {
  const [year, month, date] = [now.getFullYear(), now.getMonth(), now.getDate()]
  /** Days of this week that are still to come: their place is before that of today. */
  const today = (7 - now.getDay()) % 7
  return {
    today,
    length: today + between(FIRST, now) + 1,
    dayAt: (place: number) => new Date(year, month, date + today - place),
    placeOf: (day: Date) => today + between(day, now),
  }
}
export type Timeline = ReturnType<typeof timelineOf>

/** "3.3" and "Tue" */
export const nameOf = (day: Date) => [
  `${day.getMonth() + 1}.${day.getDate()}`,
  WEEKDAYS[day.getDay()]!,
]
