import { getStorage, setStorage } from 'kit/utils/storage'
import type { NewsRecord } from '#api/news'
import { useUserStore } from '#stores/user'

/** The logged-in reader. A record without an id is nobody's. */
function getReader() {
  const { userInfo } = useUserStore()
  return userInfo?.id ? userInfo : undefined
}

/** The logged-in reader; rejects when nobody is, without asking for a login. */
export async function requireLoginUser() {
  const reader = getReader()
  if (!reader) throw new Error('未登录')
  return reader
}

/** Whether the reader runs the media account. */
export function isOwnMedia(id: string): boolean {
  const reader = getReader()
  if (!reader) return false
  return reader.mediaList?.length
    ? reader.mediaList.some(({ mediaId }) => mediaId === id)
    : reader.mediaId === id
}

/** What was kept for the reader, or with `ofReader` off for everybody; null when nobody is logged in. */
export function getUserStorage<T = string>(key: string, ofReader = true): T | '' | null {
  if (!ofReader) return getStorage<T>(key)
  const reader = getReader()
  return reader ? getStorage<T>(`${reader.id}_${key}`) : null
}

/** Keeps a value for the reader, or with `ofReader` off for everybody; `false` when that failed. */
export function setUserStorage(key: string, value: unknown, ofReader = true): boolean {
  if (!ofReader) return setStorage(key, value)
  const reader = getReader()
  return !!reader && setStorage(`${reader.id}_${key}`, value)
}

const HISTORY = 'read_history'

/** A record with the time when it was last opened, in milliseconds as text. */
export type ReadRecord = NewsRecord & { data: { readTime: string } }

/** What the reader opened in this browser, the latest first. The host keeps a history of its own. */
export const getReadHistory = () => getUserStorage<ReadRecord[]>(HISTORY) || []

const without = ({ id }: NewsRecord) => getReadHistory().filter((read) => read.id !== id)

export function addReadHistory(record: NewsRecord) {
  if (!getReader()) return
  const read = { ...record, data: { ...record.data, readTime: String(Date.now()) } }
  let history = [read, ...without(record)]
  // In a full storage the oldest make room, for the next ones too.
  while (history.length > 0 && !setUserStorage(HISTORY, history)) {
    history = history.slice(0, Math.floor(history.length * 0.9))
  }
}

export function removeReadHistory(record: NewsRecord) {
  if (getReadHistory().length > 0) setUserStorage(HISTORY, without(record))
}

export const clearReadHistory = () => setUserStorage(HISTORY, [])
