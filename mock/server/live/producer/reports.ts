/*
 * Adds, changes and removes a room's reports, and sends each change as a `report` message: 0 for
 * new, 2 for changed, 1 for removed. Unapproved reports are announced to managers only.
 */
import { SECOND, type Report } from '../room.ts'
import { toPublished, toReports, type Story } from '../talk.ts'
import type { Control } from './control.ts'

/** Only those who run the room see what isn't approved. */
const readersOf = ({ auditStatus }: Report) => (auditStatus === 2 ? undefined : 'managers')

/** What reporters write beside the picture. */
export function runReports({ room, send }: Control) {
  function addReport(report: Report) {
    room.reports.push(report)
    send('report', 0, toPublished(report), readersOf(report))
    return report
  }

  return {
    addReport,
    /** Reporters write something, which viewers may read after so many seconds. */
    report(content: string, { ahead = 0, media = ['city/street'] } = {}) {
      const story: Story = ['值班记者', content, ...media]
      // Room 12 with 3 reports gives id 1203. Removed reports stay in the list, so removal doesn't
      // free an id.
      const report = { ...toReports(room, [story])[0]!, id: room.id * 100 + room.reports.length }
      report.publishTime = Date.now() + ahead * SECOND
      return addReport(report)
    },
    changeReport(id: number, change: Partial<Report>) {
      const report = room.reports.find((one) => one.id === Number(id))
      if (!report) return
      // Must be read before `Object.assign` overwrites the old status.
      const isNew = report.auditStatus !== 2 && change.auditStatus === 2
      Object.assign(report, change)
      if (!isNew) {
        send('report', 2, toPublished(report), readersOf(report))
        return
      }
      // Managers already got this report while it was unapproved; to viewers it is new.
      send('report', 2, toPublished(report), 'managers')
      send('report', 0, toPublished(report), 'viewers')
    },
    // If no report is left, the id becomes NaN, which matches nothing.
    removeReport(id = room.reports.filter(({ isDeleted }) => !isDeleted).at(-1)?.id) {
      const report = room.reports.find((one) => one.id === Number(id))
      if (!report) return
      report.isDeleted = true
      send('report', 1, toPublished(report))
    },
  }
}
