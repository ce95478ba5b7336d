import { listOf, createPageLoader } from 'kit/api/responses'
import { toPage, type PageLoader } from 'kit/lists/usePaging'
import { noted } from '#api/noted'
import { getOffersFile, type Goods, type Merchant } from '#api/offers'
import type { ChosenEntry, InsertSettings } from '#assembly'
import { followDistances, useListAround } from '#bottomList'
import { refreshWhileIncomplete } from '#components/page/blockLoad'
import { useInsertList } from '#components/wall/inserts'
import { formatDistance, type Position } from '#place'
import { APIS, BEST, type Api, type ApiType, type Offer } from './offers'

/** What an operator chose for a list; each way of fetching reads its own. */
export interface DataFetchSource {
  groupList?: { key: string }[]
  dataList?: ChosenEntry[]
  jsonUrl?: string
}

export interface DataFetchOptions {
  apiType: ApiType
  /** By groups, chosen ones with what the servers know of them, as they were given, all, or a file. */
  strategy: 'choose' | 'custom' | 'given' | 'all' | 'json'
  pageSize?: number
  /** Whether it tells how far things are. */
  useLocation?: boolean
  /** Whether the first page is all that it shows. */
  isShort?: boolean
  inserts?: InsertSettings
}

const FAILED = '数据获取失败:'

/** Asks a server, or reads a file in its place. */
function search<Thing>(
  api: Api<Thing>,
  strategy: DataFetchOptions['strategy'],
  { groupList = [], jsonUrl = '' }: DataFetchSource,
  here?: Position,
): PageLoader<Thing> {
  if (strategy === 'json') {
    return createPageLoader(
      (page) => noted(FAILED, getOffersFile<Thing>(jsonUrl, { ...page, ...BEST })),
      {
        hasMore: () => false,
      },
    )
  }
  const groups = strategy === 'choose' ? groupList.map(({ key }) => key) : undefined
  return createPageLoader((page) => noted(FAILED, api.search({ ...page, groups }, here)))
}

interface OfferPage {
  rows: Offer[]
  hasMore: boolean
  /** Whether the rows have only the data that an operator saved for them, because a request failed. */
  isIncomplete?: boolean
}

/** Loads the entries that an operator chose. */
function loaderOf<Thing extends { id: string }>(
  api: Api<Thing>,
  strategy: DataFetchOptions['strategy'],
  source: DataFetchSource,
  here?: Position,
): (page: number, size: number) => Promise<OfferPage | undefined> {
  const read = (thing: Thing): Offer => ({ ...api.read(thing), position: api.position(thing) })
  const { dataList = [], jsonUrl } = source
  if (strategy === 'given') return async () => ({ rows: dataList as Offer[], hasMore: false })
  if (strategy === 'custom') return () => enrich(api, read, dataList, here)
  if (strategy === 'json' && !jsonUrl) return async () => ({ rows: [], hasMore: false })

  const load = search(api, strategy, source, here)
  return async (number, size) => {
    const page = await load(number, size)
    if (!page) return
    const { rows, hasMore } = toPage(page, size)
    return { rows: rows.map(read), hasMore }
  }
}

/** What names only something that the server doesn't tell would be an empty card. */
const isNamed = ({ title, goodsName }: Offer & Pick<Goods, 'goodsName'>) => !!(title || goodsName)

/** Chosen entries in their order, with what the server knows of them. */
async function enrich<Thing extends { id: string }>(
  api: Api<Thing>,
  read: (thing: Thing) => Offer,
  chosen: ChosenEntry[],
  here?: Position,
): Promise<OfferPage | undefined> {
  const ids = chosen.flatMap(({ sourceId }) => sourceId ?? [])
  const page = { pageNum: 1, pageSize: ids.length }
  const known = ids.length ? await listOf(api.search({ ids, ...page }, here)) : []
  const rows = chosen
    .map((entry): Offer => {
      const thing = known?.find(({ id }) => String(id) === String(entry.sourceId))
      return { ...(entry as Offer), ...(thing && read(thing)) }
    })
    .filter(isNamed)
  return known || rows.length ? { rows, hasMore: false, isIncomplete: !known } : undefined
}

function tellDistance(offer: Offer, here?: Position) {
  const distance = formatDistance(here, offer.position)
  if (distance) offer.distance = distance
}

/** A block's list of what is on offer, which goes on at the page's end. */
export function useDataFetch(
  source: DataFetchSource,
  {
    apiType,
    strategy,
    pageSize = 10,
    useLocation = false,
    isShort = false,
    inserts,
  }: DataFetchOptions,
) {
  const isIncomplete = refreshWhileIncomplete(() => list.refresh())

  function loadFrom(here?: Position): PageLoader<Offer> {
    const load = loaderOf(APIS[apiType] as Api<Goods & Merchant>, strategy, source, here)
    return async (number, size) => {
      const page = await load(number, size)
      if (!page) return
      isIncomplete.value = !!page.isIncomplete && !list.hasOnlyRejections.value
      return { rows: page.rows, hasMore: page.hasMore && !isShort }
    }
  }
  // Only merchants come in the order in which they lie around the reader.
  const list =
    useLocation && apiType === 'merchant'
      ? useListAround(loadFrom, pageSize)
      : useInsertList(loadFrom(), inserts, pageSize)
  if (useLocation) followDistances(list.rows, tellDistance)
  return list
}

/**
 * Adds the current data to entries that an operator has chosen. Returns `undefined` if the request failed and
 * none of the entries has a title of its own.
 */
export async function completeEntries(apiType: ApiType, dataList: ChosenEntry[]) {
  const load = loaderOf(APIS[apiType] as Api<Goods & Merchant>, 'custom', { dataList })
  return load(1, dataList.length)
}
