import type { ApiResponse } from 'kit/api/responses'
import type { Position } from 'kit/host/position'
import { getJsonData } from '#api/files'

/** Where a post is from: a place, or a shop. */
interface LocationPoint extends Position {
  name: string
  coverImg?: string
  /** 0 is a plain place, anything else a shop. */
  sourceType: number
  /** The shop's id. */
  sourceId?: string
}

interface MerchantInfo {
  merchantName?: string
  merchantPortrait?: string
  totalScore?: number
}

export interface MerchantOffer {
  offerBegin: string
  offerEnd: string
  merchantId: string | number
  /** 0 for a shop that people visit, 1 for one that sends its goods. */
  goodsOperateType: number
}

const fileOf = (kind: string, id: string) =>
  `${import.meta.env.VITE_LIFE_FILES}/json/${kind}/${encodeURIComponent(id)}.json`

export const getLocationDetail = (id: string) =>
  getJsonData<ApiResponse<LocationPoint>>(fileOf('location', id))

export const getMerchantInfo = (id: string) =>
  getJsonData<ApiResponse<MerchantInfo>>(fileOf('merchant/info', id))

/** The offers that a post names by their address. */
export const getMerchantOffers = (url: string) => getJsonData<{ list?: MerchantOffer[] }>(url)
