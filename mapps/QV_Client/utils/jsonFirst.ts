import type { ResultPair } from 'kit/http'
import type { PageLoader } from 'kit/lists/usePaging'
import { originalLength } from 'kit/utils/json'
import type { NewsList, NewsRecord } from '#api/news'

interface JsonFirstOptions {
  /** Asks for a page: 1 is the published file, the others are those of the content system. */
  ask: (page: number, size: number) => Promise<ResultPair<NewsList>>
  /** Which entries of the file are rows of the list; by default all. */
  keep?: (record: NewsRecord) => boolean
  /** Cuts nothing off a file of several pages; its last entries may then come once more. */
  whole?: boolean
  /** Gets all that the file holds, for who shows more than rows. */
  onFile?: (records: NewsRecord[]) => void
}

/** So many pages without anything new are passed before a list counts as ended. */
const REPEATS = 5

const entriesOf = (answer?: NewsList) => answer?.dataList ?? answer?.list

/** Ids are unique among contents of one kind. Some cards have none: each of them stands for itself. */
const keyOf = (record: NewsRecord) => (record.id ? `${record.contentType}_${record.id}` : record)

/**
 * Loads a list whose first page is a published file, which may hold several pages' worth of
 * entries: the content system goes on after as many pages as the file covers.
 */
export function jsonFirst(options: JsonFirstOptions): PageLoader<NewsRecord> {
  const { ask, keep = () => true, whole, onFile } = options
  let latest = 0
  let covered = 0
  /** On which page of the list an entry came first. */
  let shown = new Map<string | NewsRecord, number>()
  let repeats = 0

  async function readFile(size: number) {
    const turn = ++latest
    const [answer, error] = await ask(1, size)
    // Nothing may have been published yet.
    const list = error?.response?.status === 404 ? [] : entriesOf(answer)
    if (!list || turn !== latest) return
    repeats = 0
    covered = Math.round(originalLength(list) / size)
    const rows = (covered && !whole ? list.slice(0, covered * size) : list).filter(keep)
    // A file that covers no page is followed by the very page that it is the beginning of.
    shown = new Map((!covered ? list : whole ? [] : rows).map((record) => [keyOf(record), 1]))
    onFile?.(list)
    return { rows, hasMore: originalLength(list) > 0 }
  }

  return async (page, size) => {
    if (page === 1) return readFile(size)
    const standing = shown
    const [answer] = await ask(page - 1 + covered, size)
    const list = entriesOf(answer)
    if (!list) return
    // A page may be asked for again: its own entries don't count.
    const rows = list.filter((record) => !(standing.get(keyOf(record))! < page))
    rows.forEach((record) => standing.set(keyOf(record), page))
    // What was published meanwhile pushes entries that are shown onto the pages behind.
    const isPushed = !rows.length && originalLength(list) >= size && ++repeats < REPEATS
    return { rows, hasMore: rows.length > 0 || isPushed }
  }
}
