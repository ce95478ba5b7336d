import { serverTime } from '#clock'
import { watched } from '#components/scenes/scenes'
import { loadScenes } from '#components/scenes/useScenes'
import { globalData } from '#globalData'
import { getFileData } from '#http'
import { liveStore } from '#liveStore'
import type { EndInfo, LiveConfig, LiveDetail } from '#records'
import { settle } from '#start'
import { passOn } from './messages'

const OFFLINE = 3

const readLive = () =>
  getFileData<LiveDetail>(`/json/live/${encodeURIComponent(globalData.liveId)}/live.json`, true)

/** Says what the producer did in the words of the channel. */
const say = (operate: number, data: EndInfo = {}) =>
  passOn({ msgType: 'live', operate, data, ts: serverTime() })
const sayOffline = () => say(11)
const sayEnd = (sum?: EndInfo) => say(4, sum)

/** A film that plays as a live has run out: that is over, though nobody says so. */
export async function endAlone() {
  sayEnd()
  sayEnd((await readLive())?.endInfo)
}

/** What the producer did while the room's channel was lost nobody tells again, so the files are read anew. */
export async function catchUp() {
  if (globalData.preview.isPreview) return
  const { LIVE_CONFIG } = liveStore.liveDetail!.staticData
  const [live, config] = await Promise.all([readLive(), getFileData<LiveConfig>(LIVE_CONFIG, true)])
  if (live?.state === OFFLINE && liveStore.liveDetail!.state !== OFFLINE) {
    return sayOffline()
  }
  if (live && live.liveState > liveStore.liveState) {
    if (live.liveState === 3) sayEnd(live.endInfo)
    else liveStore.liveState = live.liveState
  } else {
    loadScenes(true)
  }
  if (!config) return
  Object.assign(liveStore.liveConfigData, settle(config))
  watched.isPaused = liveStore.liveState === 2 && config.livePictureState === 0
}
