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
  /** Id of the user who sent it. The address contains a secret with which anybody could stream. */
  owner?: string
}

const KEY = 'livePushList'

/** Of all who film with this phone, the latest first. */
function keptPushes(): KeptPush[] {
  const pushes = tryParseJson(getStorage(KEY))
  return Array.isArray(pushes) ? pushes : []
}

/** Returns the user's own records. Older ones have no owner and belong to the user whose id is stored. */
export const getPushes = (): PushRecord[] =>
  keptPushes().filter(({ owner = getStorage('userId') }) => owner === user.value.id)

/**
 * Makes a user who is leaving the owner of all records without one. If a guest is leaving (`''`), removes
 * these records, because they would go to the next user.
 */
export function leavePushes(owner: string) {
  const pushes = keptPushes()
  if (pushes.every((push) => push.owner !== undefined)) return
  const ownedPushes = owner
    ? pushes.map((push) => ({ owner, ...push }))
    : pushes.filter((push) => push.owner !== undefined)
  setStorage(KEY, JSON.stringify(ownedPushes))
}

/**
 * Stores a record for the logged-in user. Nothing is stored for guests: the next user of the phone must not
 * get their URL. If the storage is full, only the record is lost.
 */
export function recordPush(push: PushRecord) {
  const owner = user.value.id
  if (!owner) return
  setStorage(KEY, JSON.stringify([{ ...push, owner }, ...keptPushes()]))
}
