import { effectScope, watch, type Ref } from 'vue'
import { waitBriefly } from 'kit/host'
import { toPlainText } from 'kit/html/markup'
import { updateRoute, usePage, useRouteBuilder } from 'kit/pages'
import { useLightStatusBar } from 'kit/pages/useLightStatusBar'
import { toast } from 'kit/ui/toast'
import { onUserChange } from 'kit/user'
import { canTakePart } from '#canTakePart'
import { catchUp } from '#channel/catchUp'
import { closeWS, startConnectWS } from '#channel/connection'
import { onMessage } from '#channel/messages'
import { setClock } from '#clock'
import { hear } from '#events'
import { qv } from '#host'
import { liveStore } from '#liveStore'
import type { EndInfo, LiveDetail } from '#records'
import { useSharing } from '#sharing'
import { askGlobalConfig, askLive, askModerator, askSite, settle, takeOffline } from '#start'
import { useTracker } from '#trackers/track'
import { useBackground } from './background'
import { takeIn } from './takeIn'
import { useVirtualVisitors } from './virtualVisitors'
import { countVisit } from './visits'
import { logInToWeChat } from './weChatLogin'

const WHITE = 2

/** What happens in a room from the moment that it is known. */
export function useRoom(live: Ref<LiveDetail | null | undefined>) {
  useLightStatusBar(() => live.value?.type !== 1 || live.value.styleTheme !== WHITE)
  waitBriefly(askLive().catch(() => {})).then(() => qv.execCustomMethod('loadingFinished', {}))
  takeIn(askSite, (site) => {
    liveStore.siteInfoData = site
  })

  const { isVisible } = usePage()
  const buildPageRoute = useRouteBuilder()
  onUserChange(() => {
    if (liveStore.liveConfigData.ruleType !== 1) return
    liveStore.isLocked = true // the next user of the phone may not know the password
    if (isVisible.value) updateRoute(buildPageRoute()) // closes all sheets, which the password would cover
  })

  hear('openApp', () => canTakePart.value || toast('请在客户端内参与'))
  useSharing()
  useTracker()

  /** All that goes on in the room ends with it. */
  const room = effectScope()
  watch(live, (known) => known && room.run(() => enter(known)), { once: true })
  onMessage('offline', () => {
    room.stop()
    closeWS()
    takeOffline()
  })
}

/** Before the end it may hold zeros. */
const takeSum = ({ visitsNum, praiseNum }: EndInfo = {}) => {
  liveStore.visitCount = visitsNum || liveStore.visitCount
  liveStore.praiseCount = praiseNum || liveStore.praiseCount
}

function enter({ staticData, endInfo }: LiveDetail) {
  takeSum(endInfo)
  watch(
    () => liveStore.liveDetail!.title,
    (title) => {
      document.title = toPlainText(title)
    },
    { immediate: true },
  )
  takeIn(askModerator, () => {})
  takeIn(setClock, () => {})
  takeIn(askGlobalConfig, ({ data = {} }) => {
    liveStore.globalConfig = data
  })
  logInToWeChat()
  countVisit()
  useBackground()
  useVirtualVisitors()
  // The producer may also change something between the loading of the page and the first connection.
  hear('connected', catchUp)
  startConnectWS(staticData)

  onMessage('settings', ({ title, description, ...config }) => {
    const { liveDetail, liveConfigData } = liveStore
    if (title) liveDetail!.title = title
    if (title || description) liveDetail!.description = description // one that was emptied is missing
    Object.assign(liveConfigData, settle(config))
  })
  onMessage('visitCount', ({ visitsNum }) => {
    liveStore.visitCount = visitsNum
  })
  onMessage('praiseCount', ({ praiseNum }) => {
    liveStore.praiseCount = praiseNum
  })
  onMessage('start', () => {
    liveStore.liveState = 2
  })
  onMessage('end', (sum) => {
    takeSum(sum)
    liveStore.liveState = 3
  })
}
