import type { ApiResponse } from 'kit/api/responses'
import type { HttpCall } from 'kit/http'
import { edition } from '#editions'
import { SIGNED, userCenterHttp } from '#http'

/** Exchanges what the host has signed for tokens of the mall, or for that of another platform. */
export const requestUtokenInfo = (params: object) =>
  userCenterHttp.get<{ utoken?: string; lesseeCode?: string; token?: string }>(
    '/shopapi/api/ryPlatform/getLoginToken',
    params,
  )

const ofCoins = (): Partial<HttpCall> => ({
  baseUrl: edition.coinApi,
  custom: { ...SIGNED.custom, tokens: { token: 'token' } },
})

/** What somebody has earned. */
interface CoinStatistics {
  todayCoin?: number
  /** In cash; the wallet's balance is another one. */
  balance?: number
  /** Above 0 for who was invited by somebody. */
  inviterId?: number
}

export const getStaticsInfo = () =>
  userCenterHttp.post<ApiResponse<CoinStatistics>>(
    `/newCoinApi${edition.coinVersion}/clapi/statistics/getStaticsInfo`,
    {},
    ofCoins(),
  )

export const requestInvite = (inviteCode: string, deviceToken: string) =>
  userCenterHttp.post<ApiResponse>(
    '/newCoinApi3/clapi/invite/invite',
    { inviteCode },
    { ...ofCoins(), headers: { dn: deviceToken } },
  )

const ofMall = (): Partial<HttpCall> => ({
  baseUrl: edition.mallApi,
  custom: { tokens: { utoken: 'utoken', lesseecode: 'lesseeCode' } },
})

/** Somebody's accounts at the mall; `payType` 6 is the wallet. */
interface MallUser {
  cardAccountBalanceList?: { payType: number; balance?: number }[]
}

export const getUserInfo = () =>
  userCenterHttp.post<ApiResponse<MallUser>>('/baseapi/ulapi/getUserInfo', {}, ofMall())

/** Coupons that aren't used yet: `total` says how many. */
export const myCoupon = () =>
  userCenterHttp.post<{ total?: number }>(
    '/shopapi/ulapi/coupon/myCoupon',
    { pageNum: 1, pageSize: 10, status: 0 },
    ofMall(),
  )
