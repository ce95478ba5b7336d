import { escapeHtml } from '../../html.ts'
import { paginate } from '../common.ts'

export const success = { status: 200, msg: 'success' }

/** Creates the response to a valid request that can't be fulfilled. `msg` is shown to users. */
export const failure = (msg: string) => ({ status: 500, msg })

type PageQuery = Parameters<typeof paginate>[1]

/**
 * Creates a response with one page of a list in the field `results`. `size` is the number of items on that
 * page.
 *
 * @param toRecord converts an item for the response
 */
export function createResultsResponse<Item, ItemRecord = Item>(
  items: Item[],
  query: PageQuery,
  toRecord?: (item: Item) => ItemRecord,
) {
  const { list, total, pages } = paginate(items, query)
  const results = toRecord ? list.map(toRecord) : list
  return { ...success, results, size: list.length, total, pages }
}

/** Like `createResultsResponse`, but with the list in the field `list`. The API for posts uses this format. */
export function createListResponse<Item, ItemRecord = Item>(
  items: Item[],
  query: PageQuery,
  toRecord?: (item: Item) => ItemRecord,
) {
  const { results: list, ...response } = createResultsResponse(items, query, toRecord)
  return { ...response, list }
}

/** Splits ids that are separated by commas. */
export const splitIds = (ids: unknown) =>
  String(ids ?? '')
    .split(',')
    .filter(Boolean)

/** Whether comma-separated ids contain `id`. An empty filter matches every id. */
export const matchesIds = (filter: unknown, id: string) => {
  const ids = splitIds(filter)
  return !ids.length || ids.includes(id)
}

/** Converts plain text to a paragraph of HTML. An empty text stays empty. */
export const toParagraphHtml = (text?: string) => text && `<p>${escapeHtml(text)}</p>`

export const isMobileNumber = (phone: unknown) => /^1[3-9]\d{9}$/.test(String(phone))
