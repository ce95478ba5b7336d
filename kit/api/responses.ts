import { reactive } from 'vue'
import { reportErrors, type HttpError, type ResultPair } from '../http'
import type { PageLoader } from '../lists/usePaging'
import { parseJson, originalLength } from '../utils/json'

/** What servers put around their answers. They have one of two names for what an answer is about. */
export interface ApiResponse<Thing = unknown> {
  /** 200, as a number or a text, for what was done. Published files have none. */
  status?: number | string
  /** Why something was not done. */
  msg?: string
  obj?: Thing
  data?: Thing
}

/** The same around a list, which also has one of two names. */
export interface ListResponse<Row> extends ApiResponse {
  list?: Row[]
  results?: Row[]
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

/** Asks for a page of a list. */
export type ListEndpoint<Row, Query> = (
  query: Query & PageQuery,
) => Promise<ResultPair<ListResponse<Row>>>

/**
 * For `createHttp`, of published files: a status that they hold is that of their subject. Some hold their
 * record as a text; some servers have a page of their own where there is no file.
 */
export function parseFile(body: unknown) {
  const file = typeof body === 'string' ? parseJson(body) : body
  if (!(file instanceof Object)) throw new Error('No data')
  return file
}

/** For `createHttp`: throws what a server refused. So an answer that arrives is one of success. */
export function throwIfRejected(body: unknown) {
  if (!(body instanceof Object)) throw new Error('No data')
  const { status } = body as HttpError
  if (status && Number(status) !== 200) throw body
  return body
}

const rowsIn = <Row>({ list, results }: ListResponse<Row>) => results ?? list ?? []

/** The entries of a list that comes in one piece; nothing when it can't be had. */
export async function listOf<Row>(call: Promise<ResultPair<ListResponse<Row>>>) {
  const [answer] = await reportErrors(call)
  return answer && rowsIn(answer)
}

/** What stands for a record that isn't there: null where the server says so. */
const absence = ({ status }: HttpError) => (Number(status) === 404 ? null : undefined)

/**
 * What an answer is about: null when there is no such thing, nothing when it can't be had. Pages note in
 * it what the reader does.
 */
export async function recordOf<Thing>(call: Promise<ResultPair<ApiResponse<Thing>>>) {
  const [answer, error] = await reportErrors(call)
  if (error) return absence(error)
  const thing = answer.data ?? answer.obj
  return (thing instanceof Object ? reactive(thing) : (thing ?? null)) as Thing | null
}

/** The same where a record's fields stand beside the status. */
export async function flatRecordOf<Thing extends object>(
  call: Promise<ResultPair<ApiResponse & Thing>>,
) {
  const [answer, error] = await reportErrors(call)
  if (error) return absence(error)
  const { status: _status, msg: _msg, ...record } = answer
  return Object.keys(record).length ? (reactive(record) as unknown as Thing) : null
}

interface PagesOptions<Row, Query, Given> {
  /** What is asked for beside the page. */
  query?: () => Query
  /** Where the entries stand, if not in the list. */
  rows?: (answer: Given, page: PageQuery) => Row[]
  /** Whether another page follows, where a service tells it in a way of its own. */
  hasMore?: (answer: Given, page: PageQuery) => boolean
}

/** Most services count, some say it outright. Otherwise a page that isn't full is the last. */
function hasNextPage(
  { hasNext, pages, total }: ListResponse<unknown>,
  page: PageQuery,
  length: number,
) {
  const { pageNum, pageSize } = page
  if (hasNext != null) return hasNext && length > 0
  if (Number(pages)) return pageNum < Number(pages)
  return Number(total) ? pageNum * pageSize < Number(total) : length >= pageSize
}

/** Loads a list page by page. It goes on with the query with which the page before was asked for. */
export function createPageLoader<Row, Query extends object, Given>(
  call: (query: Query & PageQuery) => Promise<ResultPair<Given & ListResponse<Row>>>,
  options?: PagesOptions<Row, Query, Given & ListResponse<Row>>,
): PageLoader<Row>
/** The same for entries that are something else than what the list holds. */
export function createPageLoader<Row, Query extends object, Given extends ListResponse<unknown>>(
  call: (query: Query & PageQuery) => Promise<ResultPair<Given>>,
  options: PagesOptions<Row, Query, Given>,
): PageLoader<Row>
export function createPageLoader<Row, Query extends object>(
  call: (query: Query & PageQuery) => Promise<ResultPair<ListResponse<Row>>>,
  { query, rows = rowsIn, hasMore }: PagesOptions<Row, Query, ListResponse<Row>> = {},
): PageLoader<Row> {
  const ask = () => (query?.() ?? {}) as Query
  /** With what the latest first page was asked for, and the one that is shown. */
  let latest: Query
  let shown: Query | undefined

  return async (pageNum, pageSize) => {
    const asked = pageNum === 1 ? (latest = ask()) : (shown ?? ask())
    const page = { pageNum, pageSize }
    const [answer] = await reportErrors(call({ ...asked, ...page }))
    if (!answer) return
    if (asked === latest) shown = asked
    const found = rows(answer, page)
    // A list may leave entries out, or make something else of them: the page is as long as it was sent.
    const length = originalLength(rowsIn(answer)) || originalLength(found)
    return {
      rows: found,
      hasMore: hasMore ? hasMore(answer, page) : hasNextPage(answer, page, length),
    }
  }
}
