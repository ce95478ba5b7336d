import { user } from 'kit/user'
import { tryParseJson } from 'kit/utils/json'
import { getStorage, setStorage } from 'kit/utils/storage'

export const QUALITIES = [
  { code: 'lp_sd', name: '标清' },
  { code: 'lp_hd', name: '高清' },
  { code: 'lp_ud', name: '超清' },
] as const

/** By the numbers of the host. */
export const STYLES = [
  { liveStyle: 1, name: '横屏' },
  { liveStyle: 2, name: '竖屏' },
] as const

/** A film that was sent from this phone. */
export interface PushRecord {
  title: string
  address: string
  /** As `2027-01-31 08:05:00`. */
  time: string
  liveStyle: (typeof STYLES)[number]['liveStyle']
  resolution: (typeof QUALITIES)[number]['code']
}

interface KeptPush extends PushRecord {
  /** Id of who sent it: its address holds a key, with which anybody could film. */
  owner?: string
}

const KEY = 'livePushList'

/** Of all who film with this phone, the latest first. */
function keptPushes(): KeptPush[] {
  const pushes = tryParseJson(getStorage(KEY))
  return Array.isArray(pushes) ? pushes : []
}

/** The reader's own. Older records and those of guests name no owner: they go with the kept `userId`. */
export const getPushes = (): PushRecord[] =>
  keptPushes().filter(({ owner = getStorage('userId') }) => owner === user.value.id)

/** Writes a reader's name on what went with their `userId`, before another one is kept. */
export function leavePushes(owner: string) {
  const pushes = keptPushes()
  if (pushes.every((push) => push.owner !== undefined)) return
  setStorage(KEY, JSON.stringify(pushes.map((push) => ({ owner, ...push }))))
}

/** Where there is no room left, the record is missing and nothing else. */
export const recordPush = (push: PushRecord) =>
  setStorage(KEY, JSON.stringify([{ ...push, owner: user.value.id }, ...keptPushes()]))
