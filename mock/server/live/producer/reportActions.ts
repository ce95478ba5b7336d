import { SECOND, type Report } from '../room.ts'
import { createReports, toPublicReport, type ReportSample } from '../sampleContent.ts'
import type { RoomControl } from './roomControl.ts'

/**
 * Returns the audience of messages about a new or changed report: only moderators if the report isn't
 * approved, otherwise everybody.
 */
const audienceOf = ({ auditStatus }: Report) => (auditStatus === 2 ? undefined : 'moderators')

interface ReportOptions {
  /** Seconds until viewers see the report. */
  publishInSeconds?: number
  /** Subjects of the images, such as `['city/street']`, or `['video']` for a report with a video. */
  media?: string[]
}

/** Actions for the reports beside the live stream. */
export function createReportActions({ room, send }: RoomControl) {
  const findReport = (id?: number) => room.reports.find((report) => report.id === Number(id))

  function addReport(report: Report) {
    room.reports.push(report)
    send('report', 0, toPublicReport(report), audienceOf(report))
    return report
  }

  return {
    addReport,
    /** Adds an approved report and returns it. */
    writeReport(
      content: string,
      { publishInSeconds = 0, media = ['city/street'] }: ReportOptions = {},
    ) {
      const sample: ReportSample = ['值班记者', content, ...media]
      const report = {
        ...createReports(room, [sample])[0]!,
        id: room.id * 100 + room.reports.length,
      }
      report.publishTime = Date.now() + publishInSeconds * SECOND
      return addReport(report)
    },
    updateReport(id: number, changes: Partial<Report>) {
      const report = findReport(id)
      if (!report) return
      const isNewlyApproved = report.auditStatus !== 2 && changes.auditStatus === 2
      Object.assign(report, changes)
      if (!isNewlyApproved) {
        send('report', 2, toPublicReport(report), audienceOf(report))
        return
      }
      // For moderators this is a change to a report that they know. For viewers it is a new report.
      send('report', 2, toPublicReport(report), 'moderators')
      send('report', 0, toPublicReport(report), 'viewers')
    },
    /** Deletes a report, by default the newest one. */
    deleteReport(id = room.reports.filter(({ isDeleted }) => !isDeleted).at(-1)?.id) {
      const report = findReport(id)
      if (!report) return
      report.isDeleted = true
      send('report', 1, toPublicReport(report))
    },
  }
}
