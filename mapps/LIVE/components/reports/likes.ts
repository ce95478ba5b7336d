import { reactive } from 'vue'
import { user } from 'kit/user'
import { getReportLikeData, likeReport } from '#api/reports'
import { checkLogin } from '#checkLogin'
import { globalData } from '#globalData'
import type { LiveReport } from '#records'

interface Likes {
  likeStatus: boolean
  likeCount: number
}

/** By the ids of reports. Only those who are logged in are told. */
const likes = reactive(new Map<string, Likes>())

export const likesOf = ({ id }: LiveReport) => likes.get(String(id))

export async function askLikes(reports: LiveReport[]) {
  const { deviceId } = globalData
  const userId = user.value.id
  if (!userId || !reports.length) return
  const reportIds = reports.map(({ id }) => id).join()
  const [answer] = await getReportLikeData({ deviceId, reportIds, userId })
  if (userId !== user.value.id) return
  for (const [id, found] of Object.entries(answer?.obj ?? {})) likes.set(id, found)
}

/** Somebody else likes other reports. */
export function renewLikes(reports: LiveReport[]) {
  likes.clear()
  return askLikes(reports)
}

/** Likes a report, or takes that back. */
export async function toggleLike(report: LiveReport) {
  const viewer = await checkLogin()
  if (!viewer) return
  const isLiked = !!likesOf(report)?.likeStatus
  const [answer] = await likeReport({
    deviceId: globalData.deviceId,
    reportId: report.id,
    operateType: isLiked ? 2 : 1,
    userId: viewer.id,
  })
  if (!answer) return
  likes.set(String(report.id), { likeStatus: !isLiked, likeCount: Number(answer.obj) || 0 })
}
