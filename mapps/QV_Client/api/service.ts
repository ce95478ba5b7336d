import type { ListResponse } from 'kit/api/responses'
import { apiClient } from '#http'

export const ServiceType = { WEB_PAGE: 1, MINI_PROGRAM: 4 } as const

export interface Service {
  id: string
  servicename: string
  icon: string
  /** Where it has neither, the service can only be looked at. */
  type?: number
  /** Of a web page. */
  url?: string
  /** Names a mini program. */
  miniAppId?: string
}

/** Services of a kind, as the app's service pages group them. */
interface ServiceGroup {
  id: string
  groupname: string
  serviceList: Service[]
}

export const getServiceList = () =>
  apiClient.post<ListResponse<ServiceGroup>>('/serviceapi/api/service/getLevelAndServiceList', {})
