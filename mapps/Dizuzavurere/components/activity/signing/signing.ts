import type { ApiResponse } from 'kit/api/responses'
import { isInHost } from 'kit/host/env'
import type { ResultPair } from 'kit/http'
import { errorResult } from 'kit/submission/deliver'
import type { ActivitySignRecord } from '#api/signing'
import { askPosition } from '#phone'

export const FAILURE = '签到失败，请稍后重试'

/** What the platform refuses with a code alone. */
const REFUSALS: Record<string, string> = {
  50011: '当前位置不在签到范围内',
  50010: '您未报名参加该活动，不可签到',
  50012: '活动已结束',
  50009: '活动已结束',
  50013: '活动已下线',
  500: '活动未开始',
}

/** What comes next on a day: who is there signs out, everybody else in. */
export const nextSignOf = ({ firstSignTime, lastSignTime }: ActivitySignRecord) =>
  firstSignTime && !lastSignTime ? '签退' : '签到'

/** Whether a day's record holds a sign whose answer was lost. That of a new day knows nothing of it. */
export const hasSigned = (today: ActivitySignRecord, wanted: string) =>
  !!today.firstSignTime && nextSignOf(today) !== wanted

/** What came of a sign, whose answer only says it by a code. */
export function verdictOf([answer, error]: ResultPair<ApiResponse>): ResultPair<ApiResponse> {
  if (error) return [undefined, error]
  const { status = '', msg } = answer
  return Number(status) === 200
    ? [answer, undefined]
    : errorResult(REFUSALS[status] || msg || FAILURE)
}

/** Where the phone is, as the platform wants to know it; nothing when it can't tell. */
export async function findPosition() {
  if (!isInHost()) return
  const place = await askPosition('签到需要获取定位信息').catch(() => undefined)
  const lat = String(place?.latitude ?? '').trim()
  const lon = String(place?.longitude ?? '').trim()
  return Number(lat) && Number(lon) ? { lat, lon } : undefined
}
