import type { ApiResponse } from 'kit/api/responses'
import { apiClient } from '#http'

/** What the marketing platform knows a reader by. */
export interface MarketTokens {
  utoken: string
  urefreshToken: string
}

type TokenAnswer = ApiResponse<MarketTokens>

/** `code` comes from WeChat's login. */
export const getWxSessionKey = (appId: string, code: string) =>
  apiClient.post<ApiResponse<{ wxId: string; wxToken: string }>>('/baseapi/uvapi/getWxToken', {
    appId,
    code,
  })

/** `encryptedData` and `iv` are the phone number as WeChat hands it over. */
export const loginOrRegisterForWx = (login: {
  encryptedData: string
  iv: string
  wxToken: string
}) => apiClient.post<TokenAnswer>('/baseapi/uvapi/loginOrRegisterForWx', login)

export const loginByOpenId = (wxToken: string) =>
  apiClient.post<TokenAnswer>('/baseapi/uvapi/loginByOpenid', { wxToken })

export const refreshToken = (config: { headers: { urefreshToken: string } }) =>
  apiClient.post<TokenAnswer>('/baseapi/uvapi/refreshToken', {}, config)

/** A ticket that opens `url` with the reader logged in. */
export const getTicketByToken = (query: { token: string; type: 1; url: string }) =>
  apiClient.post<ApiResponse<{ ticket: string }>>(
    '/venueclientapi/uvapi/access/getTicketByToken',
    query,
  )
