import type { ApiResponse, ListResponse, PageQuery } from 'kit/api/responses'
import type { MediaAccount } from '#api/subscribe'
import { apiClient, uploadClient } from '#http'

/** A reader's own record. */
export interface UserInfo {
  id: string
  username?: string
  headimg?: string
  /** The member service sends it as Base64. */
  phone?: string
  /** 1 is a man, 2 a woman, anything else keeps it private. */
  sex?: number
  /** "1" when the account has one. */
  password?: string
  comment?: string
  background?: string
  /** The media accounts that the reader runs: one, or several. */
  mediaId?: string
  mediaList?: { mediaId: string }[]
}

type UserAnswer = ApiResponse & UserInfo

/** One changed member at a time; the others stay as they are. */
export type Profile = Partial<
  Pick<UserInfo, 'username' | 'sex' | 'comment' | 'headimg' | 'background'>
>

/** Has a code sent to the phone by SMS. */
export const sendCode = (phone: string) =>
  apiClient.post<ApiResponse>('/memberapi/api/member/sendAuthCode', { phone })

/** Logs in, or registers whoever is new. */
export const loginByCode = (phone: string, authCode: string) =>
  apiClient.post<UserAnswer>('/memberapi/api/member/doMLoginOrRegis', { phone, authCode })

/** `password` is the MD5 digest of the typed one, as with every call below that takes one. */
export const login = (phone: string, password: string) =>
  apiClient.post<UserAnswer>('/memberapi/api/member/doMLogin', { phone, password })

/** `code` is WeChat's permission to read the phone number. */
export const wxLogin = (grant: { code: string; appId: string }) =>
  apiClient.post<ApiResponse<{ id: string; us: string }>>(
    '/memberapi/api/member/weChat/mini/program/login',
    grant,
  )

export const getUserInfo = (userId: string, us: string) =>
  apiClient.post<UserAnswer>('/memberapi/api/member/getInfo', { userId, us })

export const iceAuthLogin = (appToken: string) =>
  apiClient.get<UserAnswer>('/memberapi/api/member/ice/auth', { appToken })

export const loginOut = (un: string) =>
  apiClient.post<ApiResponse>('/memberapi/api/member/userSignOut', { un })

export type UploadAnswer = ApiResponse & { url?: string }

/** Where portraits go; the host sends those that were chosen in its own picker. */
export const PORTRAIT_UPLOAD = '/memberapi/api/member/uploadFile'

/** Has a portrait kept; the reader's record names it only once that is changed, too. */
export const uploadPortrait = (file: File) =>
  uploadClient.post<UploadAnswer>(
    PORTRAIT_UPLOAD,
    { fileType: /\.(\w+)$/.exec(file.name)?.[1] ?? file.type.replace(/.*\//, '') },
    { files: { file: [file] } },
  )

export const modifyUserInfo = (profile: Profile) =>
  apiClient.post<ApiResponse>('/memberapi/api/member/updateInfo', profile)

/** Whether the phone belongs to another account: `isReg` is 1 then, else 0. */
export const mergeBindCheck = (phone: string) =>
  apiClient.post<ApiResponse & { isReg?: number }>('/memberapi/api/member/doMergeBindCheck', {
    phone,
  })

/** `nonce` is the SMS code, as with every call below that takes one. */
export const bindPhone = (phone: string, nonce: string) =>
  apiClient.post<ApiResponse>('/memberapi/api/member/doMergeBindPhone', { phone, nonce })

export const changePhone = (phone: string, nonce: string) =>
  apiClient.post<ApiResponse>('/memberapi/api/member/changePhone', { phone, nonce })

export const modifyPassword = (oldPass: string, newPass: string) =>
  apiClient.post<ApiResponse>('/memberapi/api/member/doChangePass', { oldPass, newPass })

/** Sets the password of somebody who is logged in. */
export const findBackPassword = (phone: string, pass: string, nonce: string) =>
  apiClient.post<ApiResponse>('/memberapi/api/member/doChangePass', { phone, pass, nonce })

/** Sets the password of somebody who forgot it. */
export const findBackPasswordByNonce = (phone: string, pass: string, nonce: string) =>
  apiClient.post<ApiResponse>('/memberapi/api/member/findBackPasswordByNoice', {
    phone,
    pass,
    nonce,
  })

/** A comment on an article, or a reply to one. */
export interface CommentItem {
  id: string
  contentId: string
  userId: string
  username: string
  headimg?: string
  txt: string
  /** As `2027-01-31 08:05:00`. */
  createTime: string
  praiseCount: number
  /** 1 when the reader praised it. */
  isPraise: number
  /** Of a reply: the comment that it stands under. */
  firstCommentId?: string
  /** Of a reply to a reply: whom it answers. */
  replyUsername?: string
  /** The first replies. */
  list?: CommentItem[]
  /** It came from the host, not from the server: it awaits review, or was only just sent. */
  local?: boolean | 'sent'
}

interface NewComment {
  contentId: string
  contentType: number
  txt: string
  /** Of a reply: the comment that it stands under. */
  firstCommentId?: string
  /** Of a reply: the comment that it answers. */
  replyId?: string
}

/** The answer holds the comment unless it has to be reviewed first. */
export const addComment = (comment: NewComment) =>
  apiClient.post<ApiResponse<CommentItem>>('/contentapi/api/content/addComment', {
    ...comment,
  })

/** Comments on the content `id`, newest first, each with its first two replies. */
export const getFirstCommentList = (query: PageQuery & { id: string }) =>
  apiClient.post<ListResponse<CommentItem>>('/contentapi/api/content/getFirstCommentList', {
    ...query,
    childSize: '2',
  })

/** Replies under the comment `replyId`. */
export const getChildCommentList = (query: PageQuery & { replyId: string }) =>
  apiClient.post<ListResponse<CommentItem>>('/contentapi/api/content/getChildCommentList', query)

export const addCommentPraise = (commentId: string) =>
  apiClient.post<ApiResponse>('/contentapi/api/content/addCommentPraise', { commentId })

export const delCommentPraise = (commentId: string) =>
  apiClient.post<ApiResponse>('/contentapi/api/content/delCommentPraise', { commentId })

/** A comment among those that somebody wrote or got, with the content that it belongs to. */
export interface PersonalComment {
  id: string
  /** The text; `content` when empty. */
  txt?: string
  content?: string
  createTime: string
  contentId: string
  contentType: number
  /** The commented content's title; `contentTitle` when empty. */
  originalTitle?: string
  contentTitle?: string
}

export const getCommentList = (pageNum: number, pageSize: number) =>
  apiClient.post<ListResponse<PersonalComment>>('/contentapi/api/content/getMyCommentList', {
    pageNum,
    pageSize,
  })

export const getMediaCommentList = (pageNum: number, pageSize: number) =>
  apiClient.post<ListResponse<PersonalComment>>('/mpapi/api/mp/comment/getMyComment', {
    pageNum,
    pageSize,
  })

/** Replies to the reader. */
export const getReplyMeCommentList = (pageNum: number, pageSize: number) =>
  apiClient.post<ListResponse<PersonalComment>>('/contentapi/api/content/getAtMeCommentList', {
    pageNum,
    pageSize,
  })

/** An article that the reader keeps. What media accounts publish has its text fields in `data`. */
export interface CollectionItem {
  id: string
  contentType: number
  title?: string
  publishTime?: string
  data?: { title?: string; publishTime?: string; mediaId?: string }
}

export const addCollect = (contentId: string, contentType: number) =>
  apiClient.post<ApiResponse>('/contentapi/api/content/collect', { contentId, contentType })

export const cancelCollect = (contentIds: string, contentType: number) =>
  apiClient.post<ApiResponse>('/contentapi/api/content/deleteCollect', { contentIds, contentType })

export const cancelMediaCollect = (contentId: string, mediaId: string) =>
  apiClient.post<ApiResponse>('/mpapi/api/mp/content/delCollect', { contentId, mediaId })

export const getMyCollectNews = (pageNum: number, pageSize: number) =>
  apiClient.post<ListResponse<CollectionItem>>('/contentapi/api/content/getCollectList', {
    pageNum,
    pageSize,
  })

export const getMyCollectMediaNews = (pageNum: number, pageSize: number) =>
  apiClient.post<ListResponse<CollectionItem>>('/mpapi/api/mp/content/getMyCollectContentList', {
    pageNum,
    pageSize,
  })

/** `type` is the content's kind. */
export const addPraise = (id: string, type: number) =>
  apiClient.post<ApiResponse>('/contentapi/api/content/addPraise', { id, type })

export const cancelPraise = (id: string, type: number) =>
  apiClient.post<ApiResponse>('/contentapi/api/content/delPraise', { id, type })

export const addSubscribe = (mediaId: string) =>
  apiClient.post<ApiResponse>('/mpapi/api/mp/media/addSubscribe', { mediaId })

export const delSubscribe = (mediaId: string) =>
  apiClient.post<ApiResponse>('/mpapi/api/mp/media/delSubscribe', { mediaId })

/** Ids of all media accounts that the reader follows. */
export const getUserSubScribeMediaList = () =>
  apiClient.post<ListResponse<string>>('/mpapi/api/mp/media/getUserSubScribeMediaList', {})

export const getFollowMediaList = (query: PageQuery) =>
  apiClient.post<ListResponse<MediaAccount>>('/mpapi/api/mp/media/getMediaListByUserId', query)

/** A message that the media centre sent to phones. */
interface PushMessage {
  contentId: string
  contentType: number
  title?: string
  content: string
  /** 1 when it went out at `timing`. */
  isTiming: number
  timing?: string
  createtime: string
}

/** `flatType` is "1" on Android, else "2". */
export const getPushMessageList = (query: PageQuery & { flatType: '1' | '2' }) =>
  apiClient.post<ListResponse<PushMessage>>(
    '/operationapi/api/operation/push/pushContentList',
    query,
  )

export interface FeedbackEntry {
  id: string
  content: string
  /** 1 once there is a reply. */
  replyStatus: number
  createtime: string
  attachList?: { path: string }[]
  replyContent?: string
}

export const getFeedbackList = (query: PageQuery) =>
  apiClient.post<ListResponse<FeedbackEntry>>('/operationapi/api/operation/feedback/list', query)

/** `type` is 1 for an opinion, 2 for a complaint about personal information. */
export const submitFeedback = (feedback: { content: string; type: number }) =>
  apiClient.post<ApiResponse>('/operationapi/api/operation/feedback/doFeedback', feedback)

/**
 * The same with pictures, which the server takes in one form. Browsers end lines in such forms with
 * "\r\n", and the signature has to count what arrives.
 */
export const submitFeedbackWithPictures = (
  { content, type }: { content: string; type: number },
  files: File[],
) =>
  uploadClient.post<ApiResponse>(
    '/operationapi/api/operation/feedback/doFeedback',
    { content: content.replace(/\r?\n/g, '\r\n'), type },
    { files: { files } },
  )

export const queryUserIntegral = () =>
  apiClient.post<ApiResponse & { availableIntegral?: number }>(
    '/integralapi/api/integral/user/query',
    {},
  )

/** A notice of the translation service. */
interface TranslationMessage {
  id: string
  title?: string
  content: string
  createTime: string
}

interface TranslationMessageDetail {
  sourceTypeName: string
  createTime: string
  content: string
  /** What the notice asks to look at. */
  url?: string
}

/** Where that service answers with one thing, the text "200" stands for a refusal. */
const BY_NUMBER = { custom: { saysNumber: true } }

export const getPVTRTranslateMessageList = (query: PageQuery & { phone: string }) =>
  apiClient.post<ListResponse<TranslationMessage>>('/translationapi/message/getMessageList', query)

export const getTranslateMessageDetailInfo = (id: string) =>
  apiClient.post<ApiResponse<TranslationMessageDetail>>(
    '/translationapi/message/getMessageInfo',
    { id },
    BY_NUMBER,
  )

/** Whether the phone belongs to a translator: `type` is 1 then. */
export const requestTranslatorStatus = (phone: string) =>
  apiClient.post<ApiResponse<{ type: number }>>(
    '/translationapi/interpreter/interpreterOrNot',
    { phone },
    BY_NUMBER,
  )
