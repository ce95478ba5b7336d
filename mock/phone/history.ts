import type { NewsRecord } from './screens/article'
import { getEdition, saveItem, state } from './state'

interface HistoryEntry {
  id: string | number
}

const MAX_ENTRIES = 100
const NEWS_HISTORY_KEY = 'app newsHistory'

/** Returns the list with `entry` at the start. An older entry with the same id is removed. */
const addFirst = <Entry extends HistoryEntry>(entry: Entry, entries: Entry[]) =>
  [entry, ...entries.filter(({ id }) => String(id) !== String(entry.id))].slice(0, MAX_ENTRIES)

/** Adds an entry to one of the lists that pages read with the method `getDataByApp`. */
export function addToHistory(list: 'newsHistory' | 'radioHistory', entry: HistoryEntry) {
  const key = `app ${list}`
  const entries: HistoryEntry[] = JSON.parse((state.storage[key] as string) ?? '[]')
  saveItem(key, JSON.stringify(addFirst(entry, entries)))
}

const getReadRecordsKey = (userId: string) => `read ${userId}`

/**
 * Returns the news that a user has read, latest first. If this phone has no such list yet, loads the news
 * that the user read on an earlier phone from the server. The loaded list also becomes the news history for
 * `getDataByApp`, unless the phone has one already.
 */
export async function loadReadRecords(userId = state.userId) {
  const key = getReadRecordsKey(userId)
  if (userId && !state.storage[key]) {
    const response = await fetch(`${getEdition().serverUrl}/native/read/${userId}`)
    const earlierRecords = response.ok ? await response.json() : []
    if (!state.storage[key]) saveItem(key, earlierRecords)
    if (!state.storage[NEWS_HISTORY_KEY]) {
      saveItem(NEWS_HISTORY_KEY, JSON.stringify(earlierRecords))
    }
  }
  return (state.storage[key] as NewsRecord[]) ?? []
}

/** Adds a record to the news that the user has read. Does nothing for guests. */
export async function addReadRecord(record: NewsRecord) {
  const { userId } = state
  if (!userId) return
  const readRecord = { ...record, data: { ...record.data, readTime: String(Date.now()) } }
  saveItem(getReadRecordsKey(userId), addFirst(readRecord, await loadReadRecords(userId)))
}

export const clearReadRecords = () => saveItem(getReadRecordsKey(state.userId), [])
