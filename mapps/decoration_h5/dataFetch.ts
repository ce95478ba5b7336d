import { computed } from 'vue'
import type { ResultPair } from 'kit/http'
import { pageOf, type Page } from 'kit/widgets/paging'
import type { ListAnswer, PageQuery } from '#api/answer'
import {
  customGoodsSearchDaoDian,
  customGoodsSearchDianShang,
  customSearchMerchant,
  type Coupon,
  type Goods,
  type Merchant,
} from '#api/commerce'
import { getJsonData } from '#api/page'
import type { ChosenEntry, InsertSettings } from '#assembly'
import { pageUpTo, useBottomList, useListAround } from '#bottomList'
import { formatDistance } from '#distance'
import { useInserts, withInserts } from '#inserts'
import { positionOf, type Position } from '#place'

/** Something that commerce offers, as cards read it. */
export interface CommerceEntry {
  id?: string
  coverImg?: string
  title?: string
  price?: number | string
  originPrice?: number | string
  saleTotal?: number
  goodsSn?: string
  merchantId?: string
  address?: string
  tagList?: { tagName?: string }[]
  star?: number
  costPerPerson?: number | string
  goodsList?: Merchant['goodsList']
  servicePhone?: string
  couponInfo?: Coupon
  /** "860m"; missing where nobody knows it. */
  distance?: string
}

/** Which things: those of chosen groups, chosen ones, all, or those in a file. */
interface Asked extends PageQuery {
  ids?: string[]
  groups?: string[]
}

interface Api<Thing> {
  search: (asked: Asked, from?: Position) => Promise<ResultPair<ListAnswer<Thing>>>
  read: (thing: Thing) => CommerceEntry
  position: (thing: Thing) => Position | undefined
}

/** The servers' numbers for what sells best. */
const BEST = { sortName: 7, sortType: 2 }

const readGoods = ({ mainPicSmall, goodsName, actualPrice, orginPrice, ...goods }: Goods) => ({
  coverImg: mainPicSmall,
  title: goodsName,
  price: actualPrice,
  originPrice: orginPrice,
  saleTotal: goods.saleTotal,
  goodsSn: goods.goodsSn,
})

const ofGoods = ({ ids, groups, ...page }: Asked) => ({
  ...page,
  ...(ids && { goodsIds: ids }),
  ...(groups && { groupIds: groups }),
  ...BEST,
})

const merchant: Api<Merchant> = {
  search: ({ ids, groups, ...page }, from) =>
    customSearchMerchant({
      orderType: 1,
      ...(groups && { groupId: groups }),
      ...(ids && { merchantIds: ids }),
      ...page,
      ...{ latitude: from?.latitude ?? 0, longitude: from?.longitude ?? 0, tagName: '' },
    }),
  read: ({ id, merchantPortrait, merchantName, merchantAddress, ...shop }) => ({
    coverImg: merchantPortrait,
    title: merchantName,
    merchantId: id,
    address: merchantAddress,
    ...{ saleTotal: shop.saleTotal, tagList: shop.tagList, star: shop.star },
    ...{ costPerPerson: shop.costPerPerson, goodsList: shop.goodsList },
    ...{ servicePhone: shop.servicePhone, couponInfo: shop.couponInfo },
  }),
  position: positionOf,
}

/** Goods that are sent to people. */
const dianshang: Api<Goods> = {
  search: (asked) => customGoodsSearchDianShang(ofGoods(asked)),
  read: (goods) => ({ ...readGoods(goods), merchantId: goods.merchantId }),
  position: () => undefined,
}

/** Goods that people get in the shop. */
const daodian: Api<Goods> = {
  search: (asked) => customGoodsSearchDaoDian(ofGoods(asked)),
  read: (goods) => ({ ...readGoods(goods), id: goods.id }),
  position({ location = '' }) {
    const [latitude, longitude] = location.split(',')
    return positionOf({ latitude, longitude })
  },
}

const APIS = { merchant, dianshang, daodian }
export type ApiType = keyof typeof APIS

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
  /** Whether it matters where the reader is: distances, and the order of merchants. */
  useLocation?: boolean
  /** Whether the first page is all that it shows. */
  isShort?: boolean
  inserts?: InsertSettings
}

/** These servers mean success only by the number. */
const listOf = <Thing>(answer?: ListAnswer<Thing>) =>
  answer?.status === 200 ? (answer.list ?? []) : undefined

/** Gives a page of entries, or nothing when it fails. */
async function fetchPage<Thing extends { id: string }>(
  api: Api<Thing>,
  strategy: DataFetchOptions['strategy'],
  { groupList = [], dataList = [], jsonUrl }: DataFetchSource,
  page: PageQuery,
  from?: Position,
): Promise<Page<CommerceEntry> | undefined> {
  const read = (thing: Thing): CommerceEntry => {
    const distance = formatDistance(from, api.position(thing))
    return { ...api.read(thing), ...(distance && { distance }) }
  }
  if (strategy === 'given') return { rows: dataList as CommerceEntry[], more: false }
  if (strategy === 'custom') return enrich(api, read, dataList, from)

  const isFile = strategy === 'json'
  if (isFile && !jsonUrl) return []
  const groups = strategy === 'choose' ? groupList.map(({ key }) => key) : undefined
  const [answer, error] = await (isFile
    ? getJsonData<ListAnswer<Thing>>(jsonUrl!, { ...page, ...BEST })
    : api.search({ ...page, groups }, from))
  const list = listOf(answer)
  if (!list) return void console.error('数据获取失败:', error ?? answer)
  const soFar = (page.pageNum - 1) * page.pageSize + list.length
  return isFile
    ? { rows: list.map(read), more: false }
    : pageUpTo(list.map(read), answer!.total, soFar)
}

/** What names only something that the server doesn't tell would be an empty card. */
const isNamed = ({ title, goodsName }: CommerceEntry & Pick<Goods, 'goodsName'>) =>
  !!(title || goodsName)

/** Chosen entries in their order, with what the server knows of them. */
async function enrich<Thing extends { id: string }>(
  api: Api<Thing>,
  read: (thing: Thing) => CommerceEntry,
  chosen: ChosenEntry[],
  from?: Position,
) {
  const ids = chosen.flatMap(({ sourceId }) => sourceId ?? [])
  const [answer] = ids.length
    ? await api.search({ ids, pageNum: 1, pageSize: ids.length }, from)
    : []
  const known = ids.length ? listOf(answer) : []
  const rows = chosen
    .map((entry): CommerceEntry => {
      const thing = known?.find(({ id }) => String(id) === String(entry.sourceId))
      return { ...(entry as CommerceEntry), ...(thing && read(thing)) }
    })
    .filter(isNamed)
  return known || rows.length ? { rows, more: false } : undefined
}

/** A commerce block's list, which goes on at the page's end. */
export function useDataFetch(
  source: () => DataFetchSource,
  {
    apiType,
    strategy,
    pageSize = 10,
    useLocation = false,
    isShort = false,
    inserts: wanted,
  }: DataFetchOptions,
) {
  const { inserts, load: loadInserts } = useInserts(() => wanted)

  async function load(pageNum: number, size: number, from?: Position) {
    if (pageNum === 1) loadInserts()
    const api = APIS[apiType] as Api<Goods & Merchant>
    const page = await fetchPage(api, strategy, source(), { pageNum, pageSize: size }, from)
    return page && isShort ? { ...pageOf(page, size), more: false } : page
  }
  const list = (useLocation ? useListAround : useBottomList)<CommerceEntry>(load, pageSize)

  return {
    ...list,
    /** The records with what stands among them. */
    entries: computed(() => withInserts(list.rows.value, inserts.value, pageSize)),
  }
}

/** Chosen entries with what the servers know of them; nothing when that fails and leaves none to show. */
export async function completeEntries(apiType: ApiType, dataList: ChosenEntry[]) {
  const api = APIS[apiType] as Api<Goods & Merchant>
  const page = { pageNum: 1, pageSize: dataList.length }
  const found = await fetchPage(api, 'custom', { dataList }, page)
  return found && pageOf(found, 0).rows
}
