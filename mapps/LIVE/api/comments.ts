import type { ApiResponse } from 'kit/api/responses'
import { liveRequest } from '#http'
import type { ChatItem } from '#records'

export interface NewComment {
  siteId: string
  liveId: string
  /** Markup: a paragraph, in which those whom it answers are marked. */
  content: string
  citeMsgId: string
  /** JSON text of those whom it answers. */
  replyListJson: string
  examineType?: number
  userId: string
  username: string
  phone: string
  headImg: string
  /** 2 in WeChat. */
  userType: 1 | 2
  resourceUrl: string
  /** 0 text, 1 picture, 2 voice. */
  resourceType: 0 | 1 | 2
  resourceLength: number | ''
  resourceHeight: number | ''
  resourceWidth: number | ''
}

export const sendComment = (comment: NewComment) =>
  liveRequest.post<ApiResponse<ChatItem>>('/liveapi/liveCommon/send', { ...comment })

export const wxSendComment = (comment: NewComment, wxToken: string) =>
  liveRequest.post<ApiResponse<ChatItem>>(
    '/liveapi/wx/liveCommon/send',
    { ...comment },
    { headers: { wxToken } },
  )

export const deleteMyComment = (query: {
  liveId: string
  userId: string
  siteId: string
  msgId: string
}) => liveRequest.post<ApiResponse>('/liveapi/liveCommon/deleteMyComment', query)

/** Leave to store one file. */
export interface UploadInfo {
  region: string
  accessKeyId: string
  accessKeySecret: string
  securityToken: string
  bucketName: string
  endPoint: string
  /** Where to write it, and where it can be read then. */
  objectName: string[]
  fileUrl: string[]
}

export const getOSSConfig = (query: {
  appId: string
  fileName: string
  resourceType: 1 | 2
  siteId: string
  userId: string
}) => liveRequest.get<UploadInfo>('/liveapi/oss/getUploadInfo', query)

/** Where a voice lies that was recorded by WeChat. */
export const getWxRecordingFile = (query: { mediaId: string; siteId: string }, wxToken: string) =>
  liveRequest.post<ApiResponse<{ url: string }>>('/liveapi/wx/getTemporaryRecording', query, {
    headers: { wxToken },
  })
