import type { ApiResponse } from 'kit/api/responses'
import { AS_READER, practiceHttp } from '#http'

/** An organisation that somebody manages. */
interface ManagedOrganisation {
  id: string
  /** By which lists name its manager. */
  userId: string
  userName?: string
  name?: string
  lesseeId?: string
  roleType?: number | string
  /** 1 for a party organisation. */
  isParty?: number | string
  orgType?: number | string
}

/** What somebody is on the platform; each part is missing for who is no such thing. */
export interface CpcUserInfo {
  org?: ManagedOrganisation
  vt?: { id: string; userName?: string; lesseeId?: string }
  vtGroup?: { id: string; name?: string; lesseeId?: string }
  /** 2 is an approved member of the alliance. */
  loveMember?: { id: string; state?: number | string; objName?: string }
}

/** Loads the roles of a user. The response is empty if the user has none. Pages use `identity` instead. */
export const fetchCpcUserInfo = (phone: string) =>
  practiceHttp.get<ApiResponse & CpcUserInfo>(
    '/cpcapi/user/getCpcUserInfo',
    { phone },
    { custom: { ...AS_READER.custom, mayBeEmpty: true } },
  )
