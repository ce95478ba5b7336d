import type { ListResponse } from 'kit/api/responses'
import { apiClient } from '#http'

/** Services of a kind that are mini programs. */
export interface MiniProgramGroup {
  id: string
  name: string
  /** Lies behind the whole group. */
  icon?: string
  /** What else their records hold is for the host, which opens them. */
  serviceList: { id: string; name: string; icon: string; miniAppId?: string }[]
}

export const getServiceList = () =>
  apiClient.post<ListResponse<MiniProgramGroup>>(
    '/miniprogramapi/api/service/getAllServiceGroupAndService',
    undefined,
    { query: {} },
  )
