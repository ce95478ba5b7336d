import { getCookie } from 'kit/cloud/cookies'
import { fetchUser, user } from 'kit/user'
import { addVisitCount, getLiveVisitCount, saveAudienceCount, wxSaveAudienceCount } from '#api/room'
import { asksAtOnce, globalData } from '#globalData'
import { liveStore } from '#liveStore'
import { commentsInWeChat, hasWeChatToken } from './weChatLogin'

async function showVisits() {
  const [answer] = await getLiveVisitCount(globalData.liveId)
  liveStore.visitCount ||= answer?.showVisits ?? 0 // the room's channel may have told a later number
}

/** Says who watches. People without a login are known by their device. */
async function reportVisit() {
  const { siteId, liveId, deviceId } = globalData
  const { id } = asksAtOnce() ? await fetchUser().catch(() => ({ id: undefined })) : user.value
  const visit = { siteId, liveId, userId: id ?? deviceId }
  if (!commentsInWeChat()) saveAudienceCount(visit)
  else if (hasWeChatToken()) wxSaveAudienceCount(visit, getCookie('wxToken')!)
}

/** Counts the viewer, and shows how many have come. */
export function countVisit() {
  showVisits()
  addVisitCount(globalData.liveId)
  reportVisit()
}
