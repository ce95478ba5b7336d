import { serverTime } from '#clock'
import { watched } from '#components/scenes/scenes'
import { loadScenes } from '#components/scenes/useScenes'
import { globalData } from '#globalData'
import { getFileData } from '#http'
import { liveStore } from '#liveStore'
import type { LiveConfig, LiveDetail } from '#records'
import { settle } from '#start'
import { passOn } from './messages'

const OFFLINE = 3

/** What the producer did while the room's channel was lost nobody tells again, so the files are read anew. */
export async function catchUp() {
  const { liveId, preview } = globalData
  if (preview.isPreview) return
  const { LIVE_CONFIG } = liveStore.liveDetail!.staticData
  const [live, config] = await Promise.all([
    getFileData<LiveDetail>(`/json/live/${encodeURIComponent(liveId)}/live.json`, true),
    getFileData<LiveConfig>(LIVE_CONFIG, true),
  ])
  if (live?.state === OFFLINE && liveStore.liveDetail!.state !== OFFLINE) {
    return passOn({ msgType: 'live', operate: 11, data: {}, ts: serverTime() })
  }
  if (live && live.liveState > liveStore.liveState) liveStore.liveState = live.liveState
  else loadScenes(true)
  if (!config) return
  Object.assign(liveStore.liveConfigData, settle(config))
  watched.isPaused = liveStore.liveState === 2 && config.livePictureState === 0
}
