import type { ApiResponse, ListResponse } from 'kit/api/responses'
import type { HttpCall } from 'kit/http'
import { liveRequest } from '#http'
import type { ChatItem } from '#records'

// What only moderators may do. They are known by the key that their link holds.

const ROOM = '/mediaApi/live/ulapi'

/** Under which a moderator speaks. */
export interface Person {
  userName: string
  headImg: string
}

/** Under which name a moderator speaks; refused to whoever is none. */
export const getManagerInfo = (liveId: string) =>
  liveRequest.post<ApiResponse<Partial<Person>>>(
    `${ROOM}/liveCommon/getManagerInfo`,
    { liveId },
    { custom: { customToast: true } },
  )

/** Scenes with the time at which their streams were last started, as `2027-01-31 08:05:00`. */
export const getLiveSceneAll = (liveId: string) =>
  liveRequest.get<ListResponse<{ id: string; pushLastStart?: string; pullLastStart?: string }>>(
    `${ROOM}/liveScene/getLiveSceneAll`,
    { liveId },
  )

/** Has a stream last another twelve hours. */
export const pullStreamRenewal = (query: {
  liveId: string
  resourceId: string
  sceneId?: string
}) => liveRequest.post<ApiResponse>(`${ROOM}/liveScene/pullStreamRenewal`, query)

/** Comments before `commentId`, those that await review among them. */
export const getAdminCommentList = (query: {
  liveId: string
  commentId: string
  pageSize: number
}) => liveRequest.post<ListResponse<ChatItem>>(`${ROOM}/liveCommon/init`, query)

interface Judged {
  liveId: string
  msgId: string
}

// What these do comes back by the room's channel.

export const acceptComment = (query: Judged) =>
  liveRequest.post<ApiResponse>(`${ROOM}/liveCommon/accept`, query)

export const rejectComment = (query: Judged) =>
  liveRequest.post<ApiResponse>(`${ROOM}/liveCommon/reject`, query)

export const toTopComment = (query: Judged) =>
  liveRequest.post<ApiResponse>(`${ROOM}/liveCommon/top`, query)

export const cancelTop = (query: Judged) =>
  liveRequest.post<ApiResponse>(`${ROOM}/liveCommon/cancelTop`, query)

export const deleteComment = (query: Judged) =>
  liveRequest.post<ApiResponse>(`${ROOM}/liveCommon/delete`, query)

interface Muted {
  liveId: string
  userId?: string
  userName?: string
  userPhone?: string
  userHeadImg?: string
}

export const estoppelUser = (query: Muted) =>
  liveRequest.post<ApiResponse>(`${ROOM}/liveCommon/estoppelUser`, query)

export const cancelEstoppelUser = (query: Muted) =>
  liveRequest.post<ApiResponse>(`${ROOM}/liveCommon/cancelEstoppelUser`, query)

/** Somebody who may not write in a live. */
export interface MutedUser {
  estoppelUserId: string
  estoppelUserName: string
  estoppelUserHeadImg?: string
  estoppelUserPhone?: string
}

export const getEstoppelList = (query: { roomId: string; pageNum: number; pageSize: number }) =>
  liveRequest.post<ListResponse<MutedUser>>(`${ROOM}/roomUser/estoppelList`, query)

/** The pinned comments, the latest first. */
export const initTopList = (liveId: string) =>
  liveRequest.post<ListResponse<ChatItem>>(`${ROOM}/liveCommon/initTopList`, { liveId })

/** Somebody among the viewers, whom a moderator plays. */
export interface VirtualUser {
  id: string
  name: string
  headImg: string
}

/** Draws another one. */
export const getRandomVirtualUser = (liveId: string) =>
  liveRequest.get<ApiResponse<VirtualUser>>(
    `${ROOM}/liveCommon/getRandomVirtualUser`,
    { liveId },
    { custom: { customToast: true } },
  )

export const getVirtualUserInfo = (liveId: string) =>
  liveRequest.get<ApiResponse<VirtualUser>>(`${ROOM}/liveCommon/getVirtualUserInfo`, { liveId })

export const managerModifyInfo = (query: Person & { liveId: string }) =>
  liveRequest.post<ApiResponse>(`${ROOM}/liveCommon/managerModifyInfo`, query)

export const virtualUserModifyInfo = (query: Person & { liveId: string }) =>
  liveRequest.post<ApiResponse>(`${ROOM}/liveCommon/virtualUserModifyInfo`, query)

/** `violation` names the sensitive words of a text, if `hasViolation` is 1. */
export const checkSensitiveWord = (query: { liveId: string; content: string }) =>
  liveRequest.post<ApiResponse<{ hasViolation: number; violation?: string }>>(
    `${ROOM}/liveCommon/checkSensitiveWord`,
    query,
  )

export const managerSend = (query: { liveId: string; content: string }) =>
  liveRequest.post<ApiResponse>(`${ROOM}/liveCommon/managerSend`, query)

export const virtualSend = (query: { liveId: string; content: string; virtualUserId: string }) =>
  liveRequest.post<ApiResponse>(`${ROOM}/liveCommon/virtualSend`, query)

/** Reports before `publishDate`, those that await review among them. */
export const queryReport = <Report>(query: {
  id: string
  pageSize: number
  publishDate?: number
}) => liveRequest.post<ListResponse<Report>>(`${ROOM}/liveReport/getReportByLiveId`, query)

/** As it is kept: addresses begin `/root/`. */
interface StoredReport {
  /** Empty for a new one. */
  id: string
  reporter: string
  content: string
  /** 1 with pictures, 2 with a film. */
  type: 1 | 2
  liveId: string
  /** As `2027-01-31 08:05:00`; empty for a new one. */
  publishTime: string
  liveReportResourceList: {
    type: 1 | 2
    path?: string
    coverVideoImg?: string
    liveId: string
  }[]
}

export const addReport = (report: StoredReport) =>
  liveRequest.post<ApiResponse>(`${ROOM}/liveReport/addReport`, report)

export const updateReport = (report: StoredReport) =>
  liveRequest.post<ApiResponse>(`${ROOM}/liveReport/updateReport`, report)

/** Lets viewers read it. */
export const auditReport = (id: string) =>
  liveRequest.post<ApiResponse>(`${ROOM}/liveReport/auditReport`, { id, auditStatus: 2 })

export const deleteReportById = (id: string) =>
  liveRequest.post<ApiResponse>(`${ROOM}/liveReport/deleteReportById`, { id })

/** Keeps a picture, and tells under which address. */
export const uploadImg = (file: File, options: Pick<HttpCall, 'onProgress' | 'onStart'>) =>
  liveRequest.post<ApiResponse<{ path: string }>>(`${ROOM}/file/uploadImg`, undefined, {
    files: { file: [file] },
    ...options,
  })

/** Keeps somebody's portrait, and tells its address. */
export const uploadPortrait = (file: File) =>
  liveRequest.post<ApiResponse<{ url: string }>>(
    `${ROOM}/file/uploadImg`,
    { scene: 1 },
    { files: { file: [file] } },
  )
