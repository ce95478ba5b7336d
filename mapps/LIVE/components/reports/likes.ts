/*
 * Keeps one reactive map of likes by report id, which askLikes fills from the server and useLike
 * reads and updates for a single report. In the app the server's word on the viewer's own like
 * counts; elsewhere only the counts are the server's, and the viewer's likes come from this
 * browser's storage.
 */
import { reactive } from 'vue'
import { useOptimisticToggle } from 'kit/submission/useOptimisticToggle'
import { user } from 'kit/user'
import { getStorage, setStorage } from 'kit/utils/storage'
import { getReportLikeData, likeReport, type Likes } from '#api/reports'
import { checkLogin } from '#checkLogin'
import { globalData, isInApp } from '#globalData'
import type { LiveReport } from '#records'

/** By the ids of reports. */
const likes = reactive(new Map<string, Likes>())

/** Outside the host nobody logs in: the device likes, and this browser remembers what. */
const OWN = `report_likes_${globalData.liveId}`
/**
 * Ids become strings here because the map's keys and the answer's keys are strings, and `includes`
 * compares strictly.
 */
const ownLikes = () => (getStorage<string[]>(OWN) || []).map(String)

function remember(id: string, isLiked: boolean) {
  // Taking the id out first keeps it from being stored twice when it is liked again.
  const others = ownLikes().filter((one) => one !== id)
  setStorage(OWN, isLiked ? [...others, id] : others)
}

export async function askLikes(reports: LiveReport[]) {
  const { deviceId } = globalData
  const userId = user.value.id ?? ''
  if ((isInApp() && !userId) || !reports.length) return
  const reportIds = reports.map(({ id }) => id).join()
  const [answer] = await getReportLikeData({ deviceId, reportIds, userId })
  // Somebody else may have logged in while the request ran; the answer would then show the former
  // viewer's likes.
  if (userId !== (user.value.id ?? '')) return
  const own = ownLikes()
  for (const [id, found] of Object.entries(answer?.obj ?? {})) {
    likes.set(id, isInApp() ? found : { ...found, likeStatus: own.includes(id) })
  }
  return answer?.obj
}

/** Somebody else likes other reports. */
export function renewLikes(reports: LiveReport[]) {
  // Clearing happens before the request, so until it is answered reports count as not liked and
  // have no count.
  likes.clear()
  return askLikes(reports)
}

/** The viewer's like of a report. */
export function useLike(report: () => LiveReport) {
  const id = () => String(report().id)
  return useOptimisticToggle({
    key: () => `like report ${id()}`,
    isOn: () => !!likes.get(id())?.likeStatus,
    count: () => likes.get(id())?.likeCount,
    save: (isLiked) =>
      likeReport({
        deviceId: globalData.deviceId,
        reportId: report().id,
        operateType: isLiked ? 1 : 2,
        userId: user.value.id ?? '',
      }),
    // The server knows only what people like who are logged in.
    fetchState: isInApp()
      ? async () => (await askLikes([report()]))?.[id()]?.likeStatus
      : undefined,
    updateRecord(isLiked, count, told) {
      if (!isInApp()) remember(id(), isLiked)
      // The count that the server answers with wins; without one the count passed in is kept.
      likes.set(id(), { likeStatus: isLiked, likeCount: Number(told?.obj ?? count) })
    },
    requireAccess: isInApp() ? checkLogin : async () => true,
  })
}
