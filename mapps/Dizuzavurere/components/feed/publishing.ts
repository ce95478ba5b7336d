import { toRaw, type Ref } from 'vue'
import { pagesOf, type ListCall } from 'kit/answer'
import { onPageShow } from 'kit/pages'
import { user } from 'kit/user'
import { openWindow, type Opener } from '#links'
import type { Place } from './renewal'

/** How people add to a list. */
export interface Publishing<Row> {
  /** Leads to where it is written, with what it is given, as soon as that may be opened. */
  lead: (open: Opener) => unknown
  /** Lists the reader's own entries, the latest first, also those that others don't see yet. */
  own: ListCall<Row, object>
}

interface Options<Row> {
  publishing: () => Publishing<Row> | undefined
  rows: Ref<Row[]>
  nameOf: (row: Row) => unknown
  /** Gives rows that will be renewed from where they are. */
  fetch: (place: Place<Row>) => Promise<{ rows: Row[] } | undefined>
  refresh: () => unknown
}

/**
 * Shows people what they have published when they come back to the list. What is reviewed before others
 * see it stands in front of all, so that nobody takes it for lost and writes it again.
 */
export function usePublishing<Row extends object>(options: Options<Row>) {
  const { publishing, rows, nameOf, fetch, refresh } = options
  const waiting = new WeakSet<object>()
  /** Finds what is new since they left for it; nothing when that can't be told. */
  let findNew: (() => Promise<Row[] | undefined>) | undefined

  function watchOwn(own: Publishing<Row>['own']) {
    const person = user.value.id
    const latest = { load: pagesOf<Row, object, object>(own), page: 1, size: 10 }
    const former = person ? fetch(latest) : undefined
    return async () => {
      const [before, now] = await Promise.all([former, fetch(latest)])
      if (!before || !now || person !== user.value.id) return
      const names = before.rows.map(nameOf)
      const first = now.rows.findIndex((row) => names.includes(nameOf(row)))
      return first < 0 ? now.rows : now.rows.slice(0, first)
    }
  }

  function publish() {
    const { lead, own } = publishing()!
    lead((path, query) => {
      findNew = watchOwn(own)
      openWindow(path, query)
    })
  }

  onPageShow(async () => {
    const find = findNew
    findNew = undefined
    const found = await find?.()
    if (!find || (found && !found.length)) return // they wrote nothing after all
    await refresh()
    const names = rows.value.map(nameOf)
    const unseen = found?.filter((row) => !names.includes(nameOf(row))) ?? []
    unseen.forEach((row) => waiting.add(toRaw(row)))
    rows.value.unshift(...unseen)
  })

  return {
    publish,
    /** Whether only its author sees a row, as yet. */
    isWaiting: (row: Row) => waiting.has(toRaw(row)),
  }
}
