import { ref } from 'vue'
import { listOf } from 'kit/api/responses'
import { originalLength } from 'kit/utils/json'
import { queryReport } from '#api/moderator'
import { onMessage } from '#channel/messages'
import { globalData } from '#globalData'
import type { LiveReport } from '#records'
import { useMissedRows } from '#room/useMissedRows'
import { isNotIn, isSame, whole } from './known'
import { toAddress } from './storedAddress'

/** As moderators have it. */
export interface ManagedReport extends LiveReport {
  /** 2 once somebody has approved it. */
  auditStatus?: number
  auditUserName?: string
}

export const isApproved = ({ auditStatus }: ManagedReport) => auditStatus === 2

/** A report as the moderators' service gives it. */
interface StoredReport extends Omit<ManagedReport, 'resources'> {
  liveReportResourceList?: { path: string; coverVideoImg?: string; type: number }[]
}

const toReport = ({ liveReportResourceList, ...report }: StoredReport): ManagedReport => ({
  ...report,
  resources: liveReportResourceList?.map(({ path, coverVideoImg, type }) => ({
    type,
    path: toAddress(path),
    coverImg: coverVideoImg && toAddress(coverVideoImg),
  })),
})

/** Returns a function that loads the live stream's reports, the newest first. */
function createLoader() {
  /** Of the last report that the service gave: moderators may change those of the listed ones. */
  let publishDate: number | undefined

  return async (page: number, pageSize: number) => {
    const from = page > 1 ? publishDate : undefined
    const query = { id: globalData.liveId, pageSize, ...(from && { publishDate: from }) }
    const stored = await listOf(queryReport<StoredReport>(query))
    if (!stored) return
    // Those that were never published have no date.
    publishDate = stored.reduce((last, { publishTime }) => publishTime ?? last, from)
    // From the same date the same reports would come for ever.
    const hasMore = originalLength(stored) >= pageSize && publishDate !== from
    return { rows: stored.map((report) => whole(toReport(report))), hasMore }
  }
}

/** All reports of the live, the newest first, those that await review among them. */
export function useManagedReports() {
  const reports = ref<ManagedReport[]>([])
  const loadReports = createLoader()

  async function load(page: number, pageSize: number) {
    const response = await loadReports(page, pageSize)
    if (!response) return
    const { rows: found, hasMore } = response
    if (page > 1) return { rows: found.filter(isNotIn(reports.value)), hasMore }
    return { rows: [...reports.value.filter(isNotIn(found)), ...found], hasMore } // some came meanwhile
  }

  useMissedRows({
    createLoader,
    idOf: ({ id }) => String(id),
    getRows: () => reports.value,
    setRows(rows) {
      reports.value = rows
    },
  })

  /** Tells whether the report is listed. */
  function change(report: LiveReport) {
    const listed = reports.value.find(isSame(report))
    if (listed) Object.assign(listed, whole(report))
    return !!listed
  }

  onMessage('report', (report) => {
    if (!change(report)) reports.value = [report, ...reports.value]
  })
  onMessage('reportChange', change)
  onMessage('reportGone', (report) => {
    reports.value = reports.value.filter(isNotIn([report]))
  })

  return { reports, load }
}
