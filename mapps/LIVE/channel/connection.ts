import { waitBriefly } from 'kit/host'
import { serverTime, setClock } from '#clock'
import { getJsonData } from '#http'
import { liveStore } from '#liveStore'
import { freeLogin } from '#partner'
import type { LiveStaticData, PiecewiseManifest } from '#records'
import { isOfStream, onMessage, passOn, type LiveMessage } from './messages'
import { LiveSocket } from './socket'

/** Milliseconds after which nobody wants to be surprised any more. */
const LATE = 10_000

function receive(message: LiveMessage) {
  const { msgType, operate, ts } = message
  if (isOfStream(message)) LiveSocket.setLastCommentDate(ts)
  else if (msgType === 'report' && operate < 2) LiveSocket.setLastReportDate(ts)
  passOn({ ...message, isLate: serverTime() - ts > LATE })
}

const connection = () => LiveSocket.getInstance(receive)

async function readManifest(url?: string) {
  if (!url) return
  const [manifest] = await getJsonData<PiecewiseManifest>(url)
  return manifest
}

/** The channel goes on where the published files end. */
async function readManifests({ LIVE_REPORT_MANIFEST, LIVE_COMMENT_MANIFEST }: LiveStaticData) {
  const manifests = [LIVE_REPORT_MANIFEST, LIVE_COMMENT_MANIFEST].map(readManifest)
  const [reports, comments] = await Promise.all(manifests)
  liveStore.reportJsonData = reports
  liveStore.commentJsonData = comments
  LiveSocket.setLastReportDate(reports?.data?.lastItemTime ?? 0)
  LiveSocket.setLastCommentDate(comments?.data?.lastItemTime ?? 0)
}

/** Whatever doesn't answer, the room has its channel after so many milliseconds. */
const PATIENCE = 10_000

/** Opens the room's channel. */
export async function startConnectWS(files: LiveStaticData) {
  const helpful = [setClock(), freeLogin(false)].map((work) => waitBriefly(work.catch(() => {})))
  const patience = new Promise((over) => setTimeout(over, PATIENCE))
  await Promise.race([Promise.all([readManifests(files), ...helpful]), patience])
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
