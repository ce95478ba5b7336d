import type { ApiResponse, ListResponse, PageQuery } from 'kit/api/responses'
import { circleHttp } from '#http'

/** A circle: people with a common interest. */
export interface Plate {
  id: string
  name: string
  logo?: string
  /** Picture at the head of its page. */
  background?: string
  /** Its words about itself, which may hold markup. */
  content?: string
  userNum?: number
  contentNum?: number
  /** Portraits of some members. */
  headImgList?: string[]
  /** 1 marks one that is recommended. */
  isMainPush?: number
  /** "paipai" is that of the snapshots. */
  code?: string
  /** Its latest posts, in the list of all circles. */
  contentList?: CirclePost[]
}

export interface CirclePost {
  id: string
  title: string
  userName: string
  userImg?: string
  publishTime: string
}

export const getPlateList = (page: PageQuery) =>
  circleHttp.post<ListResponse<Plate>>('/cityapi/plate/getPlateList', page)

/** All circles with their latest posts. */
export const getCircleList = (page: PageQuery) =>
  circleHttp.post<ListResponse<Plate>>('/cityapi/plate/getPlateContentList', page)

export const getHotPlateList = () =>
  circleHttp.post<ListResponse<Plate>>('/cityapi/plate/getHotPlateList', {})

/** All circles that the reader joined. */
export const getMyJoinPlateList = () =>
  circleHttp.post<ListResponse<Plate>>('/cityapi/plate/getPlateListByUser', {})

export const getPlateDetail = (id: string) =>
  circleHttp.post<ApiResponse<Plate>>('/cityapi/plate/getPlateDetail', { id })

export const joinPlate = (plateIds: string) =>
  circleHttp.post<ApiResponse>('/cityapi/plate/relatePlate', { plateIds })

export const exitPlate = (plateIds: string) =>
  circleHttp.post<ApiResponse>('/cityapi/plate/cancelRelatePlate', { plateIds })

/** Counts a visit. */
export const syncCircleVisit = (id: string) =>
  circleHttp.post<ApiResponse>('/cityapi/plate/updateVisit', { id })
