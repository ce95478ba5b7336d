import { effectScope } from 'vue'
import { serverTime } from '#clock'
import { watched } from '#components/scenes/scenes'
import { loadScenes } from '#components/scenes/useScenes'
import { globalData } from '#globalData'
import { getFileData } from '#http'
import { liveStore } from '#liveStore'
import type { EndInfo, LiveConfig, LiveDetail } from '#records'
import { takeIn } from '#room/takeIn'
import { listenFor, passOn, type LiveMessage } from './messages'

const OFFLINE = 3

const readLive = () =>
  getFileData<LiveDetail>(`/json/live/${encodeURIComponent(globalData.liveId)}/live.json`, true)

/** Sends a message to the listeners in the room, as if it had arrived through the channel. */
const say = (operate: number, data: object = {}) =>
  passOn({ msgType: 'live', operate, data, ts: serverTime() })
const saySettings = (settings: object) => say(0, settings)
const sayOffline = () => say(11)
const sayEnd = (sum?: EndInfo) => say(4, sum)

/** A film that plays as a live has run out: that is over, though nobody says so. */
export async function endAlone() {
  sayEnd()
  sayEnd((await readLive())?.endInfo)
}

/** Messages of the type `live` that change no file: number of viewers, number of likes, and who enters. */
const COUNTS = [1, 8, 9]
const isChange = ({ msgType, operate }: LiveMessage) =>
  msgType === 'live' && !COUNTS.includes(operate)

/**
 * Applies what the producer has changed while the room had no channel: the server doesn't repeat those
 * messages. Returns `undefined` if a file couldn't be loaded, or may be older than a message.
 */
async function applyMissedChanges() {
  const { LIVE_CONFIG } = liveStore.liveDetail!.staticData
  const change = listenFor(isChange)
  const [live, config] = await Promise.all([readLive(), getFileData<LiveConfig>(LIVE_CONFIG, true)])
  change.stop()
  if (await Promise.race([change.isTold, false])) return
  if (live?.state === OFFLINE && liveStore.liveDetail!.state !== OFFLINE) {
    sayOffline()
    return live
  }
  if (live && live.liveState > liveStore.liveState) {
    if (live.liveState === 3) sayEnd(live.endInfo)
    else liveStore.liveState = live.liveState
  } else {
    loadScenes(true)
  }
  saySettings({ ...config, title: live?.title, description: live?.description })
  if (!config) return
  watched.isPaused = liveStore.liveState === 2 && config.livePictureState === 0
  return live
}

let attempts = effectScope(true)

/** Catches up with the producer after the channel has connected. Tries again if that isn't possible yet. */
export function catchUp() {
  attempts.stop()
  if (globalData.preview.isPreview) return
  attempts = effectScope(true)
  attempts.run(() => takeIn(applyMissedChanges, () => {}))
}
