/*
 * Joins the host's list of one kind to the loading state of a view. Reads go through `useLoad`;
 * clearing empties the host's list and the shown one together.
 */
import { isInHost } from 'kit/host/env'
import { useLoad } from 'kit/loading/useLoad'
import { toast } from 'kit/ui/toast'
import type { NewsRecord } from '#api/news'
import { qvLocalDataUtils, type HistoryEntry, type HistoryKind } from './hostHistory'

const { readHistoryList, saveHistory } = qvLocalDataUtils

/** What the host keeps of one kind, and a way to clear it. */
export function useHistory(kind: HistoryKind) {
  // Lets a read notice that the list was cleared while it waited, or its older answer would bring
  // the entries back.
  let clearings = 0

  /** A browser keeps no history. */
  async function read() {
    if (!isInHost()) return []
    const before = clearings
    try {
      const entries = await readHistoryList(kind)
      return clearings === before ? entries : []
    } catch (error) {
      // The result is then undefined, which keeps a failed read apart from an empty history.
      console.error('读取历史记录失败:', error)
    }
  }
  const { data: entries, state, refresh } = useLoad<(HistoryEntry | NewsRecord)[]>(read)

  function clear() {
    if (!entries.value?.length) return toast('暂无可清空记录')
    clearings++
    saveHistory(kind, [])
    entries.value = []
    state.value = 'empty'
  }

  return { kind, entries, state, load: refresh, clear }
}

export type History = ReturnType<typeof useHistory>
