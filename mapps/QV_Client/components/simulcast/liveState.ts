import dayjs from 'dayjs'
import { formatDuration } from 'kit/utils/format'
import type { Broadcast } from '#api/programme'
import { formatDate } from '#utils/times'

/** Where a broadcast stands. */
export const LiveState = { AHEAD: 0, LIVE: 1, REPLAY: 2 } as const
export type LiveState = (typeof LiveState)[keyof typeof LiveState]

/** Only what begins today, and tells from when to when, can be ahead or live; also past midnight. */
export function liveStateOf(
  { startTime, endTime }: Broadcast,
  day: string,
  now: number,
): LiveState {
  const start = dayjs(startTime ?? '')
  const end = dayjs(endTime ?? '')
  if (
    (day !== formatDate(now) && day !== formatDate(start)) ||
    !start.isValid() ||
    !end.isValid()
  ) {
    return LiveState.REPLAY
  }
  if (start.diff(now, 'second') > 0) return LiveState.AHEAD
  return end.diff(now, 'second') > 0 ? LiveState.LIVE : LiveState.REPLAY
}

/** Hours and minutes until then: "03:05". The last minute counts as a whole one. */
export function getCountdown(time: string | undefined, now: number) {
  const minutes = Math.ceil(dayjs(time ?? '').diff(now) / 60_000)
  return formatDuration(Math.max(minutes, 0)) // which writes minutes and seconds the same way
}
