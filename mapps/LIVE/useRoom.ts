/*
 * Sets up what a room needs before its live is known, then starts the rest once the live arrives:
 * menu, login, visit count, connection and the messages that change `liveStore`. What `enter`
 * starts runs in an effect scope, so that going offline can end its watchers together.
 */
import { effectScope, watch, type Ref } from 'vue'
import { inTime } from 'kit/host'
import { useLightStatusBar } from 'kit/pages/statusBar'
import { closeWS, startConnectWS } from '#channel'
import { qv } from '#host'
import { getFileData } from '#http'
import { liveStore } from '#liveStore'
import { onMessage } from '#messages'
import type { LiveDetail, LiveMenuEntry } from '#records'
import { useBackground } from '#room/background'
import { takeIn } from '#room/takeIn'
import { useVirtualVisitors } from '#room/virtualVisitors'
import { countVisit } from '#room/visits'
import { logInToWeChat } from '#room/weChatLogin'
import { useSharing } from '#sharing'
import { askGlobalConfig, askLive, askSite, settle, takeOffline } from '#start'
import { useTracker } from '#trackers/track'

const WHITE = 2

/** What happens in a room from the moment that it is known. */
export function useRoom(live: Ref<LiveDetail | null | undefined>) {
  useLightStatusBar(() => live.value?.type !== 1 || live.value.styleTheme !== WHITE)
  // The catch lets "loadingFinished" go out after a failed request, too.
  inTime(askLive().catch(() => {})).then(() => qv.execCustomMethod('loadingFinished', {}))
  takeIn(askSite, (site) => (liveStore.siteInfoData = site))

  useSharing()
  useTracker()

  /** All that goes on in the room ends with it. */
  const room = effectScope()
  // Not immediate, and good for one change: `live` must still be empty when `useRoom` is called,
  // and a first change to null uses the watcher up without entering.
  watch(live, (known) => known && room.run(() => enter(known)), { once: true })
  onMessage('offline', () => {
    room.stop()
    closeWS()
    takeOffline()
  })
}

function enter({ type, staticData }: LiveDetail) {
  watch(
    () => liveStore.liveDetail!.title,
    (title) => (document.title = title),
    { immediate: true },
  )
  takeIn(askGlobalConfig, ({ data = {} }) => (liveStore.globalConfig = data))
  if (type === 1 && staticData.LIVE_CUSTOM_MENU) {
    takeIn(
      () => getFileData<LiveMenuEntry[]>(staticData.LIVE_CUSTOM_MENU),
      (menu) => (liveStore.customMenuJsonData = menu),
    )
  }
  logInToWeChat()
  countVisit()
  useBackground()
  useVirtualVisitors()
  startConnectWS(staticData)

  // An empty title is ignored, but an empty description replaces the old one. The rest passes
  // through `settle` again, or a message with `permitVoiceComment: 1` would bring voice back to an
  // edition without it.
  onMessage('settings', ({ title, description, ...config }) => {
    const { liveDetail, liveConfigData } = liveStore
    if (title) liveDetail!.title = title
    if (description !== undefined) liveDetail!.description = description
    Object.assign(liveConfigData, settle(config))
  })
  onMessage('visitCount', ({ visitsNum }) => (liveStore.visitCount = visitsNum))
  onMessage('praiseCount', ({ praiseNum }) => (liveStore.praiseCount = praiseNum))
  onMessage('start', () => (liveStore.liveState = 2))
  onMessage('end', () => (liveStore.liveState = 3))
}
