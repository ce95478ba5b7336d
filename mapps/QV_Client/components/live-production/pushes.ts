import { readJson } from 'kit/json'
import { getStorage, setStorage } from 'kit/storage'
import { user } from 'kit/user'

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

/** Of all who film with this phone, but those of which nobody knows whose they are. */
function keptPushes(): KeptPush[] {
  const pushes = readJson(getStorage(KEY))
  return Array.isArray(pushes) ? pushes.filter((push) => Object(push).owner) : []
}

/** The reader's own, the latest first. */
export const getPushes = (): PushRecord[] =>
  keptPushes().filter(({ owner }) => owner === user.value.id)

/** Where there is no room left, the record is missing and nothing else. */
export const recordPush = (push: PushRecord) =>
  setStorage(KEY, JSON.stringify([{ ...push, owner: user.value.id }, ...keptPushes()]))
