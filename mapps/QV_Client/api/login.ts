import type { ApiResponse } from 'kit/api/responses'
import { apiClient } from '#http'

/** Exchanges the host user's app token, enciphered in `params`, for a login token. */
export const getToken = (login: { timeStamp: string; params: string }) =>
  apiClient.post<ApiResponse & { token?: string }>('/memberapi/api/mbkt/login', login)

interface Device {
  siteId: string
  /** 1 is Android, 2 anything else. */
  deviceType: 1 | 2
  deviceNo: string
}

/** Where the login token is good for a live-production token; the address is URL-encoded. */
export const getCloudLoginUrl = (device: Device, zstoken: string) =>
  apiClient.post<ApiResponse<string>>('/mediaApi/portal/ulapi/cloud/getCloudLoginUrl', device, {
    headers: { zstoken },
  })
