import type { Ref } from 'vue'
import { createPageLoader, type ListEndpoint } from 'kit/api/responses'
import { onPageShow } from 'kit/pages'
import { user } from 'kit/user'
import { openWindow, type PageOpener } from '#links'
import type { Place } from './renewal'

/** How people add to a list. */
export interface Publishing<Row> {
  /** Leads to where it is written, with what it is given, as soon as that may be opened. */
  lead: (open: PageOpener) => unknown
  /** Lists the reader's own entries, the latest first, also those that others don't see yet. */
  own: ListEndpoint<Row, object>
}

interface Options<Row> {
  publishing: () => Publishing<Row> | undefined
  rows: Ref<Row[]>
  nameOf: (row: Row) => unknown
  /** Whether the list doesn't have it yet. */
  isNew: (row: Row) => boolean
  /** Whether it stands there only because the reader has published it. */
  isLent: (row: Row) => boolean
  /** Gives rows that will be renewed from where they are. */
  fetch: (place: Place<Row>) => Promise<{ rows: Row[] } | undefined>
  refresh: () => unknown
}

/**
 * Shows people what they have published when they come back to the list. What is reviewed before others
 * see it stands in front of all, so that nobody takes it for lost and writes it again.
 */
export function usePublishing<Row extends object>(options: Options<Row>) {
  const { publishing, rows, nameOf, isNew, isLent, fetch, refresh } = options
  /** Finds what they have written since they left for it; nothing when that can't be told. */
  let findWritten: (() => Promise<Row[] | undefined>) | undefined

  function watchOwn(own: Publishing<Row>['own']) {
    const person = user.value.id
    const latest = { load: createPageLoader<Row, object, object>(own), page: 1, size: 10 }
    const former = person ? fetch(latest) : undefined
    return async () => {
      const [before, now] = await Promise.all([former, fetch(latest)])
      if (!before || !now || person !== user.value.id) return
      const names = before.rows.map(nameOf)
      return now.rows.filter((row) => !names.includes(nameOf(row)))
    }
  }

  onPageShow(async () => {
    if (!findWritten) return
    const written = findWritten()
    findWritten = undefined
    const entries = await written
    if (entries && !entries.length) return
    const earlier = rows.value.filter(isLent)
    await refresh()
    rows.value.unshift(...[...(entries ?? []), ...earlier].filter(isNew))
  })

  /** Opens where people add to the list. */
  return () => {
    const { lead, own } = publishing()!
    lead((path, query) => {
      findWritten = watchOwn(own)
      openWindow(path, query)
    })
  }
}
