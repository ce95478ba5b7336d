import type { LiveReport } from '#records'

// Files, services and messages tell of the same reports: those with the same `id`.

export const isSame =
  ({ id }: LiveReport) =>
  (other: LiveReport) =>
    String(other.id) === String(id)

/** What a report has no longer is missing in what is told of it. */
export const whole = <Report extends LiveReport>(report: Report): Report => ({
  reporter: undefined,
  content: undefined,
  resources: undefined,
  ...report,
})

export function isNotIn(reports: LiveReport[]) {
  const ids = new Set(reports.map(({ id }) => String(id)))
  return ({ id }: LiveReport) => !ids.has(String(id))
}
