import type { ApiResponse, ListResponse, PageQuery } from 'kit/api/responses'
import { byPages } from '#api/lists'
import { AS_READER, practiceHttp } from '#http'
import type { RecordPicture } from '#pictures'
import type { Region } from './areas'

/** Something that a member of the love alliance offers or asks for. */
export interface LoveContent {
  id: string
  title?: string
  subjectName?: string
  /** 1 for an organisation. */
  memberType?: number
  content?: string
  fileList?: RecordPicture[]
  createTime?: string
  /** 1 pending, 2 approved, 3 rejected. */
  state?: number
  auditOpinion?: string
  commentNum?: number
  praiseNum?: number
  isPraise?: number
  region?: string
  address?: string
  lesseeId?: string
  url?: string
}

export const getLoveList = (query: PageQuery & { cLesseeId: string }) =>
  byPages(practiceHttp.get<ListResponse<LoveContent>>('/cpcapi/love/getLoveList', query, AS_READER))

export const getMyLoveList = (query: PageQuery & { lesseeId: string; memberId: string }) =>
  byPages(
    practiceHttp.get<ListResponse<LoveContent>>('/cpcapi/love/getMyLoveList', query, AS_READER),
  )

export const getLoveInfo = (loveId: string) =>
  practiceHttp.get<ApiResponse & LoveContent>('/cpcapi/love/getLoveInfo', { loveId }, AS_READER)

/** What a form of the alliance or of a wish sends. */
export interface PublishedText extends Region {
  title: string
  content: string
  contacts: string
  contactNumber: string
  /** The names of the region in one text. */
  region: string
  address: string
  userName: string
  userPortrait: string
  lesseeId: string
  /** Ids of the uploaded pictures, joined by commas. */
  pics: string
}

export const addLove = (love: PublishedText & { memberId: string; memberName: string }) =>
  practiceHttp.post<ApiResponse>('/cpcapi/love/addLove', love, AS_READER)

/** Counts a visit. Nobody waits for it, and it may fail. */
export const addVisitCount = (id: string, type = 1) =>
  practiceHttp.get<ApiResponse>('/cpcapi/statistics/addVisitCount', { id, type }, AS_READER)

/** What somebody says of themselves who wants to join the alliance. */
export interface LoveApplication extends Region {
  contacts: string
  contactNumber: string
  /** 1 an organisation, 2 a person. */
  type: 1 | 2
  objName: string
  region: string
  address: string
  introduce: string
}

export interface LoveMember extends LoveApplication {
  id: string
  /** 1 pending, 2 approved, 3 rejected. */
  state?: number
  auditOpinion?: string
}

export const getLoveMemberInfo = (memberId: string) =>
  practiceHttp.get<ApiResponse & LoveMember>('/cpcapi/love/member/getInfo', { memberId }, AS_READER)

type MemberForm = LoveApplication & { userName: string; lesseeId: string }

export const applyLoveMember = (application: MemberForm) =>
  practiceHttp.post<ApiResponse>('/cpcapi/love/member/apply', application, AS_READER)

export const modifyLoveMember = (application: MemberForm & { id: string }) =>
  practiceHttp.post<ApiResponse>('/cpcapi/love/member/modify', application, AS_READER)

/** How often something is praised now. */
type Praised = ApiResponse & { praiseCount?: number }

/** Praises, or takes it back. */
const praise =
  <Thing extends object>(path: string) =>
  (thing: Thing, does: boolean) =>
    practiceHttp.post<Praised>(`${path}/${does ? 'add' : 'del'}Praise`, thing, AS_READER)

export const praiseLove = praise<{ loveId: string; lesseeId: string }>('/cpcapi/statistics/love')
export const praiseLoveComment = praise<{ commentId: string; loveId: string; lesseeId: string }>(
  '/cpcapi/statistics/love/comment',
)

/** A comment, or a reply below one. */
export interface LoveComment {
  id: string
  loveId?: string
  lesseeId?: string
  userId?: string
  userName?: string
  username?: string
  userPortrait?: string
  headImg?: string
  content?: string
  createTime?: string
  isPraise?: number
  praiseCount?: number
  praiseNum?: number
  childNum?: number
  /** The first replies. */
  list?: LoveComment[]
  replyUsername?: string
  replyUserName?: string
  firstCommentId?: string
}

/** The comments, each with so many of its replies. */
export const getLoveCommentList = (query: PageQuery & { loveId: string; childSize: number }) =>
  byPages(
    practiceHttp.get<ListResponse<LoveComment>>(
      '/cpcapi/love/comment/getCommentList',
      query,
      AS_READER,
    ),
  )

export const getLoveChildCommentList = (query: PageQuery & { commentId: string }) =>
  byPages(
    practiceHttp.get<ListResponse<LoveComment>>(
      '/cpcapi/love/comment/getChildCommentList',
      query,
      AS_READER,
    ),
  )

export const addLoveComment = (comment: {
  loveId: string
  content: string
  lesseeId: string
  userPhone: string
  userName: string
  userPortrait: string
  /** 1 for a comment, 2 for a reply. */
  level: 1 | 2
  firstCommentId?: string
  replyId?: string
  replyUserId?: string
  replyUserName?: string
}) => practiceHttp.post<ApiResponse>('/cpcapi/love/comment/addComment', comment, AS_READER)
