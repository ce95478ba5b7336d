import type { LiveReport } from '#records'

// Files, services and messages tell of the same reports: those with the same `id`.

export const isSame =
  ({ id }: LiveReport) =>
  (other: LiveReport) =>
    String(other.id) === String(id)

export function isNotIn(reports: LiveReport[]) {
  const ids = new Set(reports.map(({ id }) => String(id)))
  return ({ id }: LiveReport) => !ids.has(String(id))
}
