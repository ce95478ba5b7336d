import { promisify, withHostTimeout, HostTimeoutError, retryIfSilent } from 'kit/host'
import { isInHost } from 'kit/host/env'
import { tryParseJson } from 'kit/utils/json'
import { qv } from '#host'

/** Under which keys the host keeps its lists. */
const KEYS = { news: 'newsHistory', tv: 'tvHistory', radio: 'radioHistory' }

export type HistoryKind = keyof typeof KEYS

/** Something that was read, watched or heard. */
export interface HistoryEntry {
  id: string
  title?: string
  coverImg?: string
  /** Date of the programme. */
  period?: string
  /** Route that plays it again. Entries with different routes differ, whatever their ids. */
  targetUrl?: string
  currentSecond?: number
  durationSecond?: number
  isFinished?: boolean
  /** As `2027-01-31 08:05:00`. */
  watchedAt?: string
  /** Of a radio episode, as are the times of its entry. */
  programId?: string
  createtime?: string
  /** How long it is and how far it was heard: in milliseconds, for what television shows in seconds. */
  length?: number
  progress?: number
}

const MOST = 100

/** Rejects when the host doesn't tell: nobody may take that for an empty list and write it back. */
async function readList(kind: HistoryKind): Promise<HistoryEntry[]> {
  if (!isInHost()) throw new HostTimeoutError()
  return toList(
    await retryIfSilent(() =>
      promisify<unknown>((success) =>
        qv.execCustomMethod('getDataByApp', { key: KEYS[kind], success }),
      ),
    ),
  )
}

/** Hosts answer with the list or with its text, and may wrap either up as `data`. */
function toList(answer: unknown): HistoryEntry[] {
  if (Array.isArray(answer)) return answer
  if (typeof answer === 'string') return toList(tryParseJson(answer))
  const { data } = Object(answer)
  return data ? toList(data) : []
}

/** Equal for two records of the same thing. */
export const identity = ({ targetUrl, id }: HistoryEntry) => targetUrl || id

const putFirst = (entry: HistoryEntry, list: HistoryEntry[]) =>
  [entry, ...list.filter((old) => identity(old) !== identity(entry))].slice(0, MOST)

/** The latest save of each kind. The next one waits for it, or it would write back an older list. */
const saves: Partial<Record<HistoryKind, Promise<void>>> = {}

/** The history that the host keeps for all windows of the app. */
export const qvLocalDataUtils = {
  /** The latest first; rejects when the host doesn't tell. */
  readHistoryList: (kind: HistoryKind) => withHostTimeout(readList(kind)),

  /** The same, with an empty list when the host doesn't tell. */
  getHistoryList: (kind: HistoryKind) =>
    qvLocalDataUtils.readHistoryList(kind).catch((error: unknown) => {
      console.error('读取本地历史数据失败:', error)
      return []
    }),

  /** Records one entry, or replaces the whole list. Settled once the host has it, or can't be asked. */
  saveHistory(kind: HistoryKind, entryOrList: HistoryEntry | HistoryEntry[]): Promise<void> {
    const before = Promise.resolve(saves[kind])
    const list = Array.isArray(entryOrList)
      ? before.then(() => entryOrList)
      : // Waiting for its turn counts, so that a player's many saves don't pile up before a silent host.
        withHostTimeout(before.then(() => readList(kind))).then((list) =>
          putFirst(entryOrList, list),
        )

    return (saves[kind] = list
      .then((data) => {
        qv.execCustomMethod('saveDataByApp', { key: KEYS[kind], data: JSON.stringify(data) })
      })
      .catch((error: unknown) => console.error('保存本地历史数据失败:', error)))
  },
}
