import type { ListAnswer } from '#api/answer'
import { apiClient } from '#http'

/** Services of a kind, as the app's service pages group them. */
export interface ServiceGroup {
  id: string
  groupname: string
  serviceList: {
    id: string
    servicename: string
    icon: string
    /** 4 for a mini program, which `miniAppId` names. */
    type: number
    miniAppId?: string
  }[]
}

export const getServiceList = () =>
  apiClient.post<ListAnswer<ServiceGroup>>('/serviceapi/api/service/getLevelAndServiceList', {})
