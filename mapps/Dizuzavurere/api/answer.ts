import { reactive } from 'vue'
import type { ResultPair } from 'kit/http'
import { sentLength } from 'kit/http/gaps'
import type { PageLoader } from 'kit/widgets/paging'

/** What the platform says beside a record's own fields, or beside a list. */
export interface Answer {
  status?: number | string
  msg?: string
}

export interface ListAnswer<Row> extends Answer {
  list?: Row[]
  /** Pages of the whole list. */
  pages?: number
  /** Entries of the whole list. */
  total?: number
  hasNext?: boolean
}

export interface PageQuery {
  pageNum: number
  pageSize: number
}

export type ListCall<Row, Query> = (
  query: Query & PageQuery,
) => Promise<ResultPair<ListAnswer<Row>>>

/** Whether another page follows: the platform's own word, the number of pages, or a full page. */
function goesOn<Row>({ list = [], hasNext, pages }: ListAnswer<Row>, page: PageQuery) {
  if (!sentLength(list)) return false
  return hasNext ?? (pages ? page.pageNum < Number(pages) : sentLength(list) >= page.pageSize)
}

/** Loads a list page by page. */
export const pagesOf =
  <Row, Query extends object>(call: ListCall<Row, Query>, query: Query): PageLoader<Row> =>
  async (pageNum, pageSize) => {
    const page = { pageNum, pageSize }
    const [answer] = await call({ ...query, ...page })
    return answer && { rows: answer.list ?? [], more: goesOn(answer, page) }
  }

/**
 * The record that an answer is, without what the platform says beside it: null when there is none,
 * nothing when it can't be had. Pages note in it what the reader does.
 */
export async function recordOf<Thing extends object>(call: Promise<ResultPair<Answer & Thing>>) {
  const [answer] = await call
  if (!answer) return
  const { status: _status, msg: _msg, ...record } = answer
  return Object.keys(record).length ? (reactive(record) as unknown as Thing) : null
}

/** The entries of a list that comes in one piece; nothing when it can't be had. */
export async function listOf<Row>(call: Promise<ResultPair<ListAnswer<Row>>>) {
  const [answer] = await call
  return answer && (answer.list ?? [])
}
