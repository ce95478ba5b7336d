import { shallowRef } from 'vue'
import { waitBriefly } from 'kit/host'
import { isWebUrl } from 'kit/host/links'
import { isOutcomeUnknown, type HttpError } from 'kit/http'
import { once } from 'kit/utils/once'
import { getManagerInfo } from '#api/moderator'
import { globalData, isInApp } from '#globalData'
import { getJsonData } from '#http'
import { liveStore } from '#liveStore'
import type { LiveConfig, LiveDetail, LiveGlobalConfig, SiteInfo } from '#records'
import { ELSEWHERE, leaveFor } from '#room/externalLive'

/** Each sets out once, before the room's code has arrived; after a failure the next try asks anew. */
const file = <File>(url: string) =>
  once(async () => {
    const [body, error] = await getJsonData<File>(url)
    if (!body) throw error
    return body
  })

export const askLive = file<{ data?: LiveDetail }>(
  `/json/live/${encodeURIComponent(globalData.liveId)}/live.json`,
)
export const askGlobalConfig = file<{ data?: LiveGlobalConfig }>('/json/live/globalConfig.json')
export const askSite = file<SiteInfo>('/json/config/site.sitejson')

/** A key makes nobody a moderator: the server has to know it. Rejects when it doesn't tell. */
export const askModerator = once(async () => {
  if (!globalData.mbktToken) return true
  const [answer, error] = await getManagerInfo(globalData.liveId)
  if (isOutcomeUnknown(error)) throw error
  globalData.admin = !!answer
  return true
})

const NOT_FOUND = 0
const UNPUBLISHED = 1
const OFFLINE = 3

/** Why there is no room to show: one of the three above. */
export const absence = shallowRef<number>()
export function takeOffline() {
  absence.value = OFFLINE
}

/** Why the room can't be had now. */
export const failure = shallowRef<HttpError>()
function fail(error?: HttpError): never {
  failure.value = error
  throw new Error('The room is not here')
}

/** The host shows no live that isn't published, but to those who prepare it. */
const isHidden = ({ state }: LiveDetail) =>
  isInApp() &&
  [UNPUBLISHED, OFFLINE].includes(state) &&
  !globalData.preview.isPreview &&
  !globalData.admin

/** What is off in an edition stays off. */
export function settle(config: LiveConfig): LiveConfig {
  const { hasNoVoice, hasNoWeChatComments } = globalData.ways
  return {
    ...config,
    reviewShowState: 1,
    ...(hasNoVoice && { permitVoiceComment: 0 }),
    ...(hasNoWeChatComments && { permitH5Comment: 0 }),
  }
}

/** What a live leaves out that no room can be without. */
const complete = ({
  title = '',
  type = 1,
  liveState = 1,
  staticData = {},
  ...live
}: LiveDetail): LiveDetail => ({ ...live, title, type, liveState, staticData })

/** The live; null when the server knows none. */
const findLive = () =>
  askLive().then(
    ({ data }) => (data ? complete(data) : null),
    (error: HttpError) => {
      if (isOutcomeUnknown(error) && error.response?.status !== 404) fail(error)
      return null
    },
  )

/** Everything that the room can't begin without. Null when there is no room to show. */
export const loadRoom = once(async () => {
  askGlobalConfig().catch(() => {}) // the room takes it in when it comes
  const moderator = waitBriefly(askModerator())
  moderator.catch(() => {})
  const live = await findLive()
  // Only who prepares it may see a live that isn't published; others need not wait for long.
  if (live && isHidden(live)) {
    if (!(await moderator.catch(fail))) fail()
  } else {
    await moderator.catch(() => {})
  }
  absence.value = live ? (isHidden(live) ? live.state : undefined) : NOT_FOUND
  if (!live || absence.value !== undefined) return null
  if (live.type === ELSEWHERE) {
    if (!isWebUrl(live.linkUrl ?? '')) absence.value = NOT_FOUND
    else await leaveFor(live)
    return null
  }

  // It may ask for a password: without it nobody comes in.
  const [file, error] = await getJsonData<{ data?: LiveConfig }>(live.staticData.LIVE_CONFIG)
  const config = file?.data ?? fail(error)
  const { isPreview, status } = globalData.preview
  if (isPreview && status) live.liveState = status
  live.showBulletin = config.showBulletin
  liveStore.liveConfigData = settle(config)
  liveStore.liveState = live.liveState
  liveStore.isLocked = config.ruleType === 1
  liveStore.liveDetail = live
  return live
})
