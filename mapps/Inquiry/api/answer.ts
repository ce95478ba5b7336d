import { reactive } from 'vue'
import type { ResultPair } from 'kit/http'

/** What the servers put around their answers: the posts' service names things its own way. */
export interface Answer<Thing = unknown> {
  status?: number | string
  msg?: string
  data?: Thing
  obj?: Thing
}

export interface ListAnswer<Row> extends Answer {
  results?: Row[]
  list?: Row[]
  /** Pages of the whole list. */
  pages?: number
  /** Entries of the whole list. */
  total?: number
}

export interface PageQuery {
  pageNum: number
  pageSize: number
}

type ListCall<Row, Query> = (query: Query & PageQuery) => Promise<ResultPair<ListAnswer<Row>>>

const rowsOf = <Row>({ results, list }: ListAnswer<Row>) => results ?? list ?? []

/**
 * Loads a list page by page. The server says how many there are: what it sends may lack entries. The
 * query is that of the first page until another first page is here.
 */
export function pagesOf<Row, Query extends object>(
  call: ListCall<Row, Query>,
  query: () => Query = () => ({}) as Query,
) {
  let latest: Query
  let shown: Query | undefined
  return async (pageNum: number, pageSize: number) => {
    const asked = pageNum === 1 ? (latest = query()) : (shown ?? query())
    const [answer] = await call({ ...asked, pageNum, pageSize })
    if (!answer) return
    if (asked === latest) shown = asked
    const { total = 0, pages = total / pageSize } = answer
    return { rows: rowsOf(answer), more: pageNum < pages }
  }
}

/**
 * What an answer is about: null when there is no such thing, nothing when it can't be had. Pages note in
 * it what the reader does.
 */
export async function recordOf<Thing extends object>(call: Promise<ResultPair<Answer<Thing>>>) {
  const [answer] = await call
  const record = answer?.data ?? answer?.obj
  return answer && (record ? (reactive(record) as Thing) : null)
}

/** The entries of a list that comes in one piece; nothing when it can't be had. */
export async function listOf<Row>(call: Promise<ResultPair<ListAnswer<Row>>>) {
  const [answer] = await call
  return answer && rowsOf(answer)
}
