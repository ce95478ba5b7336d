/** The day of a time such as `2027-01-31 08:05:00`; in the current year without that. */
export function shortDate(time?: string | null, now = new Date()): string {
  const [date = ''] = (time ?? '').split(' ')
  const year = `${now.getFullYear()}-`
  return date.startsWith(year) ? date.slice(year.length) : date
}
