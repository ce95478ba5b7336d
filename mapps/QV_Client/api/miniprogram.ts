import type { ListAnswer } from '#api/answer'
import { apiClient } from '#http'
import type { ServiceGroup } from '#api/service'

/** The services that are mini programs. */
export const getServiceList = () =>
  apiClient.post<ListAnswer<ServiceGroup>>(
    '/miniprogramapi/api/service/getAllServiceGroupAndService',
    undefined,
    { query: {} },
  )
