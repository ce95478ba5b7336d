import type { ApiResponse } from 'kit/api/responses'
import { SIGNED, userCenterHttp } from '#http'

/** Tells the service that recommends what somebody likes. `appId` is the phone's token. */
export const saveUserTags = (tags: { tag: string[]; userId: string; appId: string }) =>
  userCenterHttp.post<ApiResponse>(
    '/recommendapi/recommend/saveUserTags',
    { ...tags, runType: 'test' },
    { ...SIGNED, baseUrl: import.meta.env.VITE_RECOMMENDATION_API },
  )
