import { waitBriefly } from 'kit/host'
import { serverTime, setClock } from '#clock'
import { hear } from '#events'
import { getJsonData } from '#http'
import { liveStore } from '#liveStore'
import { freeLogin } from '#partner'
import type { LiveStaticData, PiecewiseManifest } from '#records'
import { isOfStream, onMessage, passOn, type LiveMessage } from './messages'
import { LiveSocket } from './socket'

/** Milliseconds after which nobody wants to be surprised any more. */
const LATE = 10_000

/** Time of the first message that is new to the viewer. The server may repeat older ones. */
let newsStart = 0

/** Time of the latest connection, by the server's clock. */
let connectedAt = 0
hear('connected', () => {
  connectedAt = serverTime()
})

function receive(message: LiveMessage) {
  const { msgType, operate, ts } = message
  if (isOfStream(message)) LiveSocket.setLastCommentDate(ts)
  else if (msgType === 'report' && operate < 2) LiveSocket.setLastReportDate(ts)
  const isLate = ts < newsStart || serverTime() - ts > LATE
  passOn({ ...message, isLate, isRepeated: ts < connectedAt })
}

const connection = () => LiveSocket.getInstance(receive)

async function readManifest(url?: string) {
  if (!url) return
  const [manifest] = await getJsonData<PiecewiseManifest>(url)
  return manifest
}

async function readManifests({ LIVE_REPORT_MANIFEST, LIVE_COMMENT_MANIFEST }: LiveStaticData) {
  const manifests = [LIVE_REPORT_MANIFEST, LIVE_COMMENT_MANIFEST].map(readManifest)
  const [reports, comments] = await Promise.all(manifests)
  liveStore.reportJsonData = reports
  liveStore.commentJsonData = comments
}

/** Milliseconds for which caches may respond with an old version of a file. */
const CACHE_TIME = 10_000

/** Returns the earliest of the times that are known, or 0. */
function findEarliest(...times: (number | undefined)[]) {
  const knownTimes = times.filter((time) => time !== undefined)
  return knownTimes.length ? Math.min(...knownTimes) : 0
}

/** Whatever doesn't answer, the room has its channel after so many milliseconds. */
const PATIENCE = 10_000

/**
 * Opens the room's channel. The server first repeats what the published files don't contain yet. They differ
 * in age: the list of comments may contain one from after a mute that is still missing in the settings.
 */
export async function startConnectWS(files: LiveStaticData) {
  /** Time at which the viewer opened the page, by the server's clock. */
  let openedAt: number | undefined
  const readClock = setClock().then(() => {
    openedAt = Math.floor(serverTime() - performance.now())
  })
  const helpful = [readClock, freeLogin(false)].map((work) => waitBriefly(work.catch(() => {})))
  const patience = new Promise((over) => setTimeout(over, PATIENCE))
  await Promise.race([Promise.all([readManifests(files), ...helpful]), patience])

  const oldestFile = openedAt && openedAt - CACHE_TIME
  const lastComment = liveStore.commentJsonData?.data?.lastItemTime
  const lastReport = liveStore.reportJsonData?.data?.lastItemTime
  newsStart = findEarliest(openedAt, lastComment)
  LiveSocket.setLastCommentDate(findEarliest(oldestFile, lastComment))
  LiveSocket.setLastReportDate(findEarliest(oldestFile, lastReport))
  connection().connect()
}

/** Closes it for good. */
export const closeWS = () => connection().close()

// What all parts of the room know follows the channel, whoever else listens.

onMessage('announcement', ({ showBulletin, bulletin }) =>
  Object.assign(liveStore.liveDetail!, { showBulletin, bulletin }),
)

const setConfig = (change: Partial<typeof liveStore.liveConfigData>) =>
  Object.assign(liveStore.liveConfigData, change)
onMessage('showCoupon', ({ showCoupon }) => setConfig({ showCoupon }))
onMessage('showRedpack', ({ showRedpack }) => setConfig({ showRedpack }))
onMessage('showActivity', ({ showActivity }) => setConfig({ showActivity }))
onMessage('shopOpen', () => setConfig({ showShop: 1 }))
onMessage('shopClose', () => setConfig({ showShop: 0 }))
onMessage('jobsOpen', () => setConfig({ showJob: 1 }))
onMessage('jobsClose', () => setConfig({ showJob: 0 }))
