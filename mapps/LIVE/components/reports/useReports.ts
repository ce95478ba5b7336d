import { computed, onScopeDispose, ref, watch } from 'vue'
import { user } from 'kit/user'
import { onMessage } from '#channel/messages'
import { serverTime } from '#clock'
import { liveStore } from '#liveStore'
import { readManifest, readPieces } from '#pieces'
import type { LiveReport } from '#records'
import { isNotIn, isSame, whole } from './known'
import { askLikes, renewLikes } from './likes'

/** Milliseconds by which a report may lie ahead and still counts as published. */
const SOON = 5000

const isAhead = ({ publishTime }: LiveReport, leeway = 0) => publishTime > serverTime() + leeway

const manifest = () => readManifest(liveStore.liveDetail?.staticData.LIVE_REPORT_MANIFEST)

/** The reports of the live: those that are published, and what the room's channel tells meanwhile. */
export function useReports() {
  const reports = ref<LiveReport[]>([])
  const oldestFirst = ref(false)
  /** New since the room was entered, in order: the published files may not have them yet. */
  const arrived = ref<LiveReport[]>([])
  /** Nobody sees them before their time. */
  const scheduled = ref<LiveReport[]>([])
  /** What the channel last told of each; nothing for one that is gone. */
  const told = new Map<string, LiveReport | undefined>()
  /** Nothing is left to read, so that what is new can stand at the end. */
  let isWhole = false

  const read = computed(() => readPieces<LiveReport>({ manifest, oldestFirst: oldestFirst.value }))

  function arrive(report: LiveReport) {
    arrived.value.push(report)
    if (!isNotIn(reports.value)(report)) return
    if (!oldestFirst.value) reports.value = [report, ...reports.value]
    else if (isWhole) reports.value = [...reports.value, report]
  }

  function release() {
    const due = scheduled.value.filter((report) => !isAhead(report))
    scheduled.value = scheduled.value.filter(isNotIn(due))
    due.sort((one, other) => one.publishTime - other.publishTime).forEach(arrive)
  }
  const timer = setInterval(release, SOON)
  onScopeDispose(() => clearInterval(timer))

  /** Tells whether the report is known. */
  function change(report: LiveReport) {
    told.set(String(report.id), whole(report))
    const all = [...reports.value, ...arrived.value, ...scheduled.value]
    const known = all.filter(isSame(report))
    for (const one of known) Object.assign(one, whole(report))
    return known.length > 0
  }

  onMessage('report', (report) => {
    if (change(report)) return
    if (isAhead(report, SOON)) scheduled.value.push(report)
    else arrive(report)
  })
  onMessage('reportChange', change)
  onMessage('reportGone', (report) => {
    told.set(String(report.id), undefined)
    for (const list of [reports, arrived, scheduled]) {
      list.value = list.value.filter(isNotIn([report]))
    }
  })

  /** As the channel knows it by now; none when it is gone. */
  function current(report: LiveReport) {
    const id = String(report.id)
    if (!told.has(id)) return [report]
    const latest = told.get(id)
    return latest ? [{ ...report, ...latest }] : []
  }

  async function load(page: number, size: number) {
    const ask = read.value
    const answer = await ask(page, size)
    if (!answer || ask !== read.value) return
    const { hasMore } = answer
    const published = answer.rows.flatMap(current)
    const ahead = published.filter((report) => isAhead(report, SOON))
    scheduled.value.push(...ahead.filter(isNotIn(scheduled.value)))
    const before = page > 1 ? reports.value : []
    const due = published.filter(isNotIn([...before, ...scheduled.value]))
    askLikes(due)

    isWhole = oldestFirst.value && !hasMore
    const others = arrived.value.filter(isNotIn([...before, ...due]))
    if (isWhole) return { rows: [...due, ...others], hasMore }
    const isTop = page === 1 && !oldestFirst.value
    return { rows: isTop ? [...others.reverse(), ...due] : due, hasMore }
  }

  watch(
    () => user.value.id,
    () => renewLikes(reports.value),
  )

  return { reports, oldestFirst, load }
}
