import type { ApiResponse, ListResponse } from 'kit/api/responses'
import { liveRequest } from '#http'
import type { LiveProduct } from '#records'

interface Viewer {
  userId: string
  siteId: string
}

export const receiveCoupon = (query: Viewer & { liveId: string; couponId: string }) =>
  liveRequest.post<ApiResponse>('/liveapi/coupon/receiveCoupon', query)

/** Which of the coupons, joined by commas, the viewer has. */
export const getCouponReceiveRecord = (query: { liveId: string; couponIds: string }) =>
  liveRequest.post<ApiResponse<Record<string, boolean>>>('/liveapi/coupon/getReceiveRecord', query)

/** `amount` 0 is no prize; `ticket` pays it out. */
export interface Prize {
  amount: number | string
  ticket?: string
}

/** A refusal may tell in `obj` what became of the packet. Callers say it themselves. */
export const receivePacket = (
  query: Viewer & { liveId: string; batchNo: string; captchaId?: string },
) =>
  liveRequest.post<ApiResponse<Prize>>('/liveapi/liveRedpack/receive', query, {
    custom: { customToast: true },
  })

/** A prize as its winner finds it again. */
export interface PrizeRecord extends Prize {
  /** 0 waits to be cashed out, 1 is on its way, 2 is too old, 3 is paid, 4 went wrong. */
  receiveStatus: number
  createTime: string
}

export const getMyRedpacketList = (query: Viewer & { pageNum: number; pageSize: number }) =>
  liveRequest.post<ListResponse<PrizeRecord>>('/liveapi/liveRedpack/rcdList', query)

export const getRecentlyRcdList = (query: Viewer) =>
  liveRequest.post<ListResponse<PrizeRecord>>('/liveapi/liveRedpack/recentlyRcdList', query)

export const getCommentLotteryRecordList = (query: {
  liveId: string
  pageNum: number
  pageSize: number
  userId: string
}) =>
  liveRequest.post<ListResponse<{ activityId: string; winStatus: number }>>(
    '/liveapi/liveCommonLottery/recordList',
    query,
  )

export const getShopList = (query: { keyword: string; liveId: string }) =>
  liveRequest.get<ListResponse<LiveProduct>>('/liveapi/liveShop/getLiveShopList', query)
