import { readJson } from 'kit/json'
import { getStorage, setStorage } from 'kit/storage'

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

const KEY = 'livePushList'

/** The latest first. */
export function getPushes(): PushRecord[] {
  const pushes = readJson(getStorage(KEY))
  return Array.isArray(pushes) ? pushes : []
}

/** Where there is no room left, the record is missing and nothing else. */
export const recordPush = (push: PushRecord) =>
  setStorage(KEY, JSON.stringify([push, ...getPushes()]))
