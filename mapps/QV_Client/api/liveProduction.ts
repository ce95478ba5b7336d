import type { ApiResponse, ListResponse, PageQuery } from 'kit/api/responses'
import type { LiveState } from '#api/live'
import { apiClient } from '#http'

type Id = number | string

/** What a streamer says of a live. */
export interface LiveForm {
  /** Empty for a new one. */
  id: Id
  /** 1 is broad, 2 upright, 3 a link to elsewhere. */
  type: 1 | 2 | 3
  title: string
  /** As `2027-01-31 08:05:00`. */
  startTime: string
  coverImg: string
  liveState: LiveState
  columnId: Id
  linkUrl: string
}

/** A live as its streamer sees it. */
export interface ManagedLive extends LiveForm {
  id: number
  userName?: string
  columnName?: string
  /** Its room. */
  h5Url: string
}

export interface LiveScene {
  id: number
  title: string
}

const SERVICE = '/mediaApi/live/ulapi'

interface ManagedQuery extends PageQuery {
  orderType: 2
  /** 1 is published, 2 not yet. */
  onlineState: 1 | 2
  /** All of them when left out. */
  liveState?: LiveState
  type?: LiveForm['type']
}

export const getLiveList = (query: ManagedQuery) =>
  apiClient.post<ListResponse<ManagedLive>>(`${SERVICE}/live/getLiveList`, query)

const change = (operation: string) => (query: { id: Id }) =>
  apiClient.post<ApiResponse>(`${SERVICE}/live/${operation}`, query)

export const publish = change('publish')
export const offline = change('offline')
export const startLive = change('startLive')
export const endLive = change('endLive')
export const deleteLive = change('deleteLive')

/** Names a new live. */
type Kept = ApiResponse<{ id: number }>

export const saveLive = (live: LiveForm) => apiClient.post<Kept>(`${SERVICE}/live/saveLive`, live)

export const updateLiveGeneralInfo = (live: LiveForm) =>
  apiClient.post<Kept>(`${SERVICE}/live/updateLiveGeneralInfo`, live)

export const getColumnList = () =>
  apiClient.post<ListResponse<{ id: Id; name: string }>>(`${SERVICE}/liveColumn/getColumnList`)

/** A live may be filmed from several places. */
export const getLiveSceneAll = (liveId: number) =>
  apiClient.get<ListResponse<LiveScene>>(`${SERVICE}/live/getLiveSceneAll`, { liveId })

/** The address that a scene's film is sent to comes first. */
export const getSceneResource = (query: { sceneId: number; liveId: number }) =>
  apiClient.get<ListResponse<{ url: string }>>(`${SERVICE}/live/getSceneResource`, query)
