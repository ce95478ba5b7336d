import { formatTime } from 'kit/utils/format'
import type { CollectActivity } from '#api/collect'

const OFFLINE = 2

/** How far a topic has come: advice can be given while its type is 1. Both ends of its time count. */
export function getActivityStatus({ status, startTime, endTime }: CollectActivity) {
  const [start, now, end] = [startTime, Date.now(), endTime].map((time) =>
    formatTime(time, 'YYYY-MM-DD HH:mm:ss'),
  ) as [string, string, string]
  if (status === OFFLINE) return { type: -1, text: '已下线' }
  if (now < start) return { type: 0, text: '未开始' }
  if (end && now > end) return { type: 2, text: '已结束' }
  return { type: 1, text: start && end && '征集中' }
}

const dayOf = (time: string) => formatTime(time, 'YYYY-MM-DD')

/** The days on which it begins and ends. */
export const periodOf = ({ startTime, endTime }: CollectActivity) =>
  `${dayOf(startTime)} ~ ${dayOf(endTime)}`
