import type { ApiResponse, ListResponse, PageQuery } from 'kit/api/responses'
import type { Region } from '#api/areas'
import { AS_READER, practiceHttp } from '#http'

/** A region in which a service is offered. */
export interface ServiceRegion extends Region {
  /** 1 to 3: the deepest that is named. */
  regionLevel?: number | string
}

/** What volunteers, teams and organisations do for people who order it. */
export interface OrderService {
  id: string
  name?: string
  /** See `serviceStateText`. */
  state?: number | string
  createtime?: string
  /** 1 a volunteer, 2 a team, from 3 on an organisation. */
  createrType?: number | string
  volunteerName?: string
  orgName?: string
  serviceType?: string
  serviceObj?: string
  /** 2 for a team's work. */
  serviceScale?: number | string
  regions?: ServiceRegion[]
  /** Days. */
  readyTime?: number | string
  /** Minutes. */
  serviceTime?: number | string
  endTime?: string
  contacts?: string
  contactNumber?: string
  summary?: string
  orderNum?: number
  coverImg?: string
  coverImg_s?: string
  shareUrl?: string
  reason?: string
}

/** An order as lists have it, and the lists of who offers a service: that itself. */
export interface OrderRecord {
  id: string
  name?: string
  serviceName?: string
  /** See `orderStatusText`. */
  orderState?: number | string
  status?: number | string
  /** How far the volunteer is with it: 1 may accept, 2 may finish, 3 is done. */
  userState?: number | string
  score?: number | string
  createtime?: string
  createTime?: string
  reason?: string
  coverImg?: string
  coverImg_s?: string
}

export interface OrderBook extends OrderRecord {
  bookUserName?: string
  bookUserPhone?: string
  address?: string
  remarks?: string
  distributeTime?: string
}

export interface OrderAssignment {
  distributeVolunteerId?: string
  distributeVolunteerName?: string
  acceptTime?: string
  finishTime?: string
  state?: number | string
}

export interface OrderAppraisal {
  score?: number
  skillScore?: number
  attitudeScore?: number
  achievementScore?: number
  securityScore?: number
  serviceComment?: string
  suggestions?: string
  files?: { filePath?: string }[]
}

/** A service, with an order for it where one was asked for. */
export interface OrderDetailReply extends ApiResponse {
  data?: OrderService
  serviceDetail?: OrderService
  orderDetail?: OrderBook
  summaryDetail?: OrderAppraisal
  saList?: OrderAssignment[]
}

type Party = { isParty: 1 | 2 }
type Services = ListResponse<OrderService>
type Orders = ListResponse<OrderRecord>

export const queryServiceList = (
  query: PageQuery &
    Party & {
      serviceType: string
      keyword: string
      regionFirstCode: string
      regionSecondCode: string
      regionThirdCode: string
      regionLevel: number
    },
) => practiceHttp.get<Services>('/cpcapi/order/queryServiceList', { ...query, lesseeId: '' })

export const queryServiceByVolId = (query: PageQuery & Party & { volunteerId: string }) =>
  practiceHttp.get<Services>('/cpcapi/order/queryServiceByVolId', query)

export const queryServiceByOrgId = (query: PageQuery & Party & { orgId: string }) =>
  practiceHttp.get<Services>('/cpcapi/order/queryServiceByOrgId', query, AS_READER)

export const queryServiceDetail = (id: string) =>
  practiceHttp.get<OrderDetailReply>('/cpcapi/order/queryServiceDetail', { id })

export const createService = (service: {
  name: string
  contacts: string
  contactNumber: string
  serviceObj: string
  readyTime: string
  serviceTime: number
  serviceType: string
  endTimeStr: string
  summary: string
  coverImg: string
  createrType: number
  createrId: string
  creater: string
  orgId: string
  orgName: string
  /** The regions, as JSON. */
  areaJson: string
  serviceScale: number
}) => practiceHttp.post<ApiResponse>('/cpcapi/order/createService', service)

/** Says what somebody needs that nobody offers. */
export const addFeedback = (
  feedback: ServiceRegion & {
    connects: string
    connectNumber: string
    content: string
    lesseeId: string
  },
) => practiceHttp.get<ApiResponse>('/cpcapi/order/addFeedback', feedback)

export const addOrder = (
  order: Party & { serviceId: string; addressId: string; remarks: string },
) => practiceHttp.get<ApiResponse>('/cpcapi/order/addOrder', order)

/** What the reader has ordered. */
export const queryMyOrder = (query: PageQuery & Party) =>
  practiceHttp.get<Orders>('/cpcapi/order/queryMyOrder', query)

/** What is offered in the name of an organisation or a team. */
export const queryMyService = (
  query: PageQuery & Party & { managerId: string; volunteerId?: string },
) => practiceHttp.get<Orders>('/cpcapi/order/queryMyService', query)

/** What waits for volunteers. */
export const queryDistribute = (query: PageQuery & Party & { managerId: string }) =>
  practiceHttp.get<Orders>('/cpcapi/order/queryDistribute', query, AS_READER)

/** Orders that a volunteer can take (type 1), or was sent (type 2). */
export const queryToBeReceived = (
  query: PageQuery & Party & { volunteerId: string; type: number },
) => practiceHttp.get<Orders>('/cpcapi/order/queryToBeReceived', query)

export const queryMyAppraise = (query: PageQuery & Party & { managerId: string }) =>
  practiceHttp.get<Orders>('/cpcapi/order/queryMyAppraise', query)

/** The platform spells it so. */
export const queryOrderDetail = (query: { id: string; volunteerId?: string }) =>
  practiceHttp.get<OrderDetailReply>('/cpcapi/order/queryOrderDeatil', query)

export interface AssignCandidate {
  id: string
  userName?: string
  headImg?: string
  skill?: string
  briefIntr?: string
  volunteerType?: string
}

/** Who can be sent for a service. */
export const assignVolunteers = (query: PageQuery & { serviceId: string }) =>
  practiceHttp.get<ListResponse<AssignCandidate>>('/cpcapi/order/assignVolunteers', query)

export const assignOrder = (order: { bookId: string; volunteerIds: string; managerId: string }) =>
  practiceHttp.get<ApiResponse>('/cpcapi/order/assign', order)

export const acceptOrder = ({ bookId, volunteerId }: { bookId: string; volunteerId: string }) =>
  practiceHttp.get<ApiResponse>('/cpcapi/order/acceptOrder', { bookId, volunteerId })

export const finishOrder = (order: { bookId: string; volunteerId: string; managerId: string }) =>
  practiceHttp.get<ApiResponse>('/cpcapi/order/finishOrder', order)

export const orderScore = (bookId: string, score: number) =>
  practiceHttp.get<ApiResponse>('/cpcapi/order/orderScore', { bookId, score })

export const appraiseOrder = (
  appraisal: Omit<Required<OrderAppraisal>, 'files'> & {
    bookId: string
    managerId: string
    /** Ids of the uploaded pictures, joined by commas. */
    fileIds: string
  },
) => practiceHttp.get<ApiResponse>('/cpcapi/order/appraise', appraisal)
