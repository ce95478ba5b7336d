import { MAY_BE_EMPTY, userCenterHttp } from '#http'

/** What somebody is on the platform of the civilisation practice; what is missing, they aren't. */
export interface CpcUserInfo {
  vt?: object
  vtGroup?: object
  org?: { orgType?: number | string; isParty?: number | string }
}

/** A folder in the phone has no server of its own. */
const base = import.meta.env.VITE_PRACTICE_SERVER

/** `params` are completed and signed by the host. The response is empty for users without any role. */
export const getCpcUserInfo = (params: object) =>
  userCenterHttp.get<CpcUserInfo>('/cpcapi/user/getCpcUserInfo', params, {
    ...MAY_BE_EMPTY,
    baseUrl: base,
  })
