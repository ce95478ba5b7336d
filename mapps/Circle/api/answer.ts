import type { ResultPair } from 'kit/http'

/** What the server puts around its answers. */
export interface Answer<Thing = unknown> {
  status?: number | string
  msg?: string
  obj?: Thing
}

export interface ListAnswer<Row> extends Answer {
  list?: Row[]
  /** Entries of this page. */
  size?: number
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

/** Loads a list page by page. The server says how many there are: what it sends may lack entries. */
export const pagesOf =
  <Row, Query extends object>(
    call: ListCall<Row, Query>,
    query: () => Query = () => ({}) as Query,
  ) =>
  async (pageNum: number, pageSize: number) => {
    const [answer] = await call({ ...query(), pageNum, pageSize })
    return answer && { rows: answer.list ?? [], more: pageNum < (answer.pages ?? 0) }
  }

/** What an answer is about: null when there is no such thing, nothing when it can't be had. */
export async function objectOf<Thing>(call: Promise<ResultPair<Answer<Thing>>>) {
  const [answer] = await call
  return answer && (answer.obj ?? null)
}

/** The entries of a list that comes in one piece; nothing when it can't be had. */
export async function listOf<Row>(call: Promise<ResultPair<ListAnswer<Row>>>) {
  const [answer] = await call
  return answer && (answer.list ?? [])
}
