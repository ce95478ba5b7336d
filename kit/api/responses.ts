import { reactive } from 'vue'
import { reportErrors, type HttpError, type ResultPair } from '../http'
import type { PageLoader } from '../lists/usePaging'
import { parseJson, originalLength } from '../utils/json'

/** Response body of most servers. Some put the data into `data`, others into `obj`. */
export interface ApiResponse<Data = unknown> {
  /** 200 if the request succeeded, as a number or a string. Usually missing in static JSON files. */
  status?: number | string
  /** Message for the user, mostly about an error. */
  msg?: string
  obj?: Data
  data?: Data
}

/** Response body with a list. Some servers put the rows into `list`, others into `results`. */
export interface ListResponse<Row> extends ApiResponse {
  list?: Row[]
  results?: Row[]
  /** Number of pages of the whole list. */
  pages?: number
  /** Number of rows of the whole list. */
  total?: number
  hasNext?: boolean
}

export interface PageQuery {
  pageNum: number
  pageSize: number
}

/** API function that fetches one page of a list. */
export type ListEndpoint<Row, Query> = (
  query: Query & PageQuery,
) => Promise<ResultPair<ListResponse<Row>>>

/**
 * Option `parseResponse` of `createHttp` for static JSON files. Accepts any `status`, because in these files
 * it is part of the content. Also accepts a file whose content is a string with JSON. Throws if the response
 * is anything else, such as the HTML page that some servers send if a file doesn't exist.
 */
export function parsePublishedFile(body: unknown) {
  const record = typeof body === 'string' ? parseJson(body) : body
  if (!(record instanceof Object)) throw new Error('No data')
  return record
}

/**
 * Option `parseResponse` of `createHttp` for API servers. If the server rejected the request, i.e. if the
 * response body has a `status` other than 200, throws the body. Throws an error if the body isn't an object.
 */
export function throwIfRejected(body: unknown) {
  if (!(body instanceof Object)) throw new Error('No data')
  const { status } = body as HttpError
  if (status && Number(status) !== 200) throw body
  return body
}

const getRows = <Row>({ list, results }: ListResponse<Row>) => results ?? list ?? []

/**
 * Returns the rows in a response, or `undefined` if the request failed.
 *
 * @example
 * const topics = await listOf(getTopics()) // Topic[] | undefined
 */
export async function listOf<Row>(request: Promise<ResultPair<ListResponse<Row>>>) {
  const [response] = await reportErrors(request)
  return response && getRows(response)
}

const nullIfNotFound = ({ status }: HttpError) => (Number(status) === 404 ? null : undefined)

/**
 * Returns the data of a response, `null` if the server has no such data, or `undefined` if the request
 * failed. Objects are reactive, so that pages can update them, e.g. after the user has liked a post.
 *
 * @example
 * const post = await recordOf(getPost(id)) // Post | null | undefined
 */
export async function recordOf<Data>(request: Promise<ResultPair<ApiResponse<Data>>>) {
  const [response, error] = await reportErrors(request)
  if (error) return nullIfNotFound(error)
  const data = response.data ?? response.obj
  return (data instanceof Object ? reactive(data) : (data ?? null)) as Data | null
}

/**
 * Like `recordOf`, for responses without `data` or `obj`, such as `{ status: 200, id: '7', name: '…' }`.
 * Returns the fields other than `status` and `msg`.
 */
export async function flatRecordOf<Data extends object>(
  request: Promise<ResultPair<ApiResponse & Data>>,
) {
  const [response, error] = await reportErrors(request)
  if (error) return nullIfNotFound(error)
  const { status: _status, msg: _msg, ...record } = response
  return Object.keys(record).length ? (reactive(record) as unknown as Data) : null
}

interface PageLoaderOptions<Row, Query, Body> {
  /** Returns the parameters of the request, without `pageNum` and `pageSize`. */
  query?: () => Query
  /** Returns the rows to show. By default those in the response. */
  toRows?: (response: Body, page: PageQuery) => Row[]
  /**
   * Returns whether there is another page. By default, this depends on `hasNext`, `pages` or `total` in the
   * response, or else on the number of rows.
   */
  hasMore?: (response: Body, page: PageQuery) => boolean
}

/**
 * Returns whether there is another page. If the response has no information about that, a page with fewer
 * rows than requested is the last one.
 */
function hasNextPage(
  { hasNext, pages, total }: ListResponse<unknown>,
  { pageNum, pageSize }: PageQuery,
  rowCount: number,
) {
  if (hasNext != null) return hasNext && rowCount > 0
  if (Number(pages)) return pageNum < Number(pages)
  return Number(total) ? pageNum * pageSize < Number(total) : rowCount >= pageSize
}

/**
 * Creates the `load` function of a `PagedList` from an API function. Once the first page is loaded, further
 * pages use its parameters, even if `query` would return others by then.
 *
 * @returns function that resolves to the rows of a page and whether there are more, or to `undefined` if the
 * request failed
 *
 * @example
 * const load = createPageLoader(getComments, { query: () => ({ postId }) })
 * // <PagedList :load v-slot="{ row }">…</PagedList>
 */
export function createPageLoader<Row, Query extends object, Body>(
  fetchPage: (query: Query & PageQuery) => Promise<ResultPair<Body & ListResponse<Row>>>,
  options?: PageLoaderOptions<Row, Query, Body & ListResponse<Row>>,
): PageLoader<Row>
/** Overload for rows that `toRows` converts, or takes from a field other than `list` and `results`. */
export function createPageLoader<Row, Query extends object, Body extends ListResponse<unknown>>(
  fetchPage: (query: Query & PageQuery) => Promise<ResultPair<Body>>,
  options: PageLoaderOptions<Row, Query, Body>,
): PageLoader<Row>
export function createPageLoader<Row, Query extends object>(
  fetchPage: (query: Query & PageQuery) => Promise<ResultPair<ListResponse<Row>>>,
  { query, toRows = getRows, hasMore }: PageLoaderOptions<Row, Query, ListResponse<Row>> = {},
): PageLoader<Row> {
  const currentQuery = () => (query?.() ?? {}) as Query
  /** Query of the latest request for the first page. */
  let latestQuery: Query
  /**
   * Query of the list that users see. It differs from `latestQuery` while another list is loading, or if that
   * fails.
   */
  let shownQuery: Query | undefined

  return async (pageNum, pageSize) => {
    const isFirstPage = pageNum === 1
    const pageQuery = isFirstPage ? currentQuery() : (shownQuery ?? currentQuery())
    if (isFirstPage) latestQuery = pageQuery
    const page = { pageNum, pageSize }
    const [response] = await reportErrors(fetchPage({ ...pageQuery, ...page }))
    if (!response) return
    if (pageQuery === latestQuery) shownQuery = pageQuery
    const rows = toRows(response, page)
    // `toRows` may have left out or merged rows, so count what the server sent.
    const rowCount = originalLength(getRows(response)) || originalLength(rows)
    return {
      rows,
      hasMore: hasMore ? hasMore(response, page) : hasNextPage(response, page, rowCount),
    }
  }
}
