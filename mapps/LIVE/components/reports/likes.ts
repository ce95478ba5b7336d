import { reactive } from 'vue'
import { getStorage, setStorage } from 'kit/storage'
import { toast } from 'kit/toast'
import { user } from 'kit/user'
import { getReportLikeData, likeReport } from '#api/reports'
import { checkLogin } from '#checkLogin'
import { globalData, LiveEnv } from '#globalData'
import type { LiveReport } from '#records'

interface Likes {
  likeStatus: boolean
  likeCount: number
}

/** By the ids of reports. */
const likes = reactive(new Map<string, Likes>())

export const likesOf = ({ id }: LiveReport) => likes.get(String(id))

/** Outside the host nobody logs in: the device likes, and this browser remembers what. */
const isOutside = globalData.env !== LiveEnv.CLIENT
const OWN = `report_likes_${globalData.liveId}`
const ownLikes = () => (getStorage<string[]>(OWN) || []).map(String)

function remember(id: string, isLiked: boolean) {
  const others = ownLikes().filter((one) => one !== id)
  setStorage(OWN, isLiked ? [...others, id] : others)
}

export async function askLikes(reports: LiveReport[]) {
  const { deviceId } = globalData
  const userId = user.value.id ?? ''
  if (!(userId || isOutside) || !reports.length) return
  const reportIds = reports.map(({ id }) => id).join()
  const [answer] = await getReportLikeData({ deviceId, reportIds, userId })
  if (userId !== (user.value.id ?? '')) return
  const own = ownLikes()
  for (const [id, found] of Object.entries(answer?.obj ?? {})) {
    likes.set(id, isOutside ? { ...found, likeStatus: own.includes(id) } : found)
  }
}

/** Somebody else likes other reports. */
export function renewLikes(reports: LiveReport[]) {
  likes.clear()
  return askLikes(reports)
}

/** Likes a report, or takes that back. */
export async function toggleLike(report: LiveReport) {
  const viewer = isOutside ? { id: '' } : await checkLogin()
  if (!viewer) return
  const id = String(report.id)
  const isLiked = !likesOf(report)?.likeStatus
  const [answer, error] = await likeReport({
    deviceId: globalData.deviceId,
    reportId: report.id,
    operateType: isLiked ? 1 : 2,
    userId: viewer.id,
  })
  if (!answer) return void (error!.msg || toast('网络不给力，请稍后重试'))
  if (isOutside) remember(id, isLiked)
  likes.set(id, { likeStatus: isLiked, likeCount: Number(answer.obj) || 0 })
}
