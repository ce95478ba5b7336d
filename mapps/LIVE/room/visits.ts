import { getCookie } from 'kit/cloud/cookies'
import { fetchUser, user } from 'kit/user'
import { addVisitCount, getLiveVisitCount, saveAudienceCount, wxSaveAudienceCount } from '#api/room'
import { asksAtOnce, globalData } from '#globalData'
import { liveStore } from '#liveStore'
import { takeIn } from './takeIn'
import { commentsInWeChat, hasWeChatToken } from './weChatLogin'

async function loadVisitCount() {
  const [response] = await getLiveVisitCount(globalData.liveId)
  return response && (response.showVisits ?? 0)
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
  takeIn(loadVisitCount, (count) => {
    liveStore.visitCount ||= count // the room's channel may have sent a later number
  })
  addVisitCount(globalData.liveId)
  reportVisit()
}
