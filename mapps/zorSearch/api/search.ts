import type { ListResponse } from 'kit/api/responses'
import { FORM_HEADERS, cacheTimestamp } from 'kit/http'
import { http } from '#http'
import { getLesseeCode } from '#stores/cloud'

/** An entry of a published channel list. The host opens it as it is. */
export interface NewsRecord {
  data?: {
    title?: string
    shorttitle?: string
    mCoverImg_s?: string
    /** Services may carry these two in place of a title and a cover. */
    name?: string
    icon?: string
  }
}

/** A service of the app. The host opens it as it is. */
export interface SearchService {
  icon?: string
  title?: string
}

export interface SearchGoods {
  id?: string | number
  merchantId?: string | number
  goodsSn?: string
  /** 1 is sent to the buyer, anything else is sold in a shop. */
  goodsOperateType?: number
  mainPicSmall?: string
  mainPic?: string
  goodsName?: string
  /** In yuan. */
  actualPrice?: number
  saleTotal?: number
}

interface GoodsQuery {
  pageNum: number
  pageSize: number
  goodsName: string
  goodsOperateType: 0 | 1
}

/** Goods whose name holds the keywords. */
export const findGoodsByGroupId = async (query: GoodsQuery) =>
  http.post<ListResponse<SearchGoods>>('/shopapi/uvapi/goods/findGoodsByGroupId', query, {
    headers: { lesseecode: await getLesseeCode() },
  })

/** All services whose name holds the keywords. */
export const getServiceListByName = (name: string) =>
  http.post<ListResponse<SearchService>>(
    '/miniprogramapi/api/service/getServiceListByName',
    { name },
    { headers: FORM_HEADERS },
  )

/** What the editors have put on a channel, by its alias. */
export const getChannelList = (alias: string) =>
  http.get<ListResponse<NewsRecord>>(`/json/channel/${alias}/list.json?t=${cacheTimestamp(60)}`)

/** A channel's own settings, by its code. */
export const getChannelJson = (code: string) =>
  http.get<object>(`/json/channel/${code}.channeljson?t=${cacheTimestamp(60)}`)

export const getList = (query: object) => http.get<object>('/api/queryList', query)
