import type { ApiResponse, ListResponse, PageQuery } from 'kit/api/responses'
import { AS_READER, asAuthor, inquiryHttp } from '#http'

/** A topic ("话题") of the small community. */
export interface InquiryTopic {
  id: string
  title: string
  content?: string
  coverImg?: string
  /** The plate that it belongs to. */
  plateCode: string
}

export interface InquiryPost {
  id: string
  title: string
  /** Plain text with line breaks. */
  content?: string
  userId?: string
  userName: string
  userImg?: string
  createtime: string
  address?: string
  plateCode: string
  topicIdAndName?: { topicId: string; topicName: string }[]
  /** Pictures (`fileType` 1), or one film (2) with its cover. */
  files?: { path: string; fileType: number; coverImg?: string }[]
  /** The same for the editor: a film's cover stands beside it. */
  fileList?: PostFileRecord[]
  /** 1 is featured. */
  isSift?: number
  /** 1 when the reader praised it. */
  isPraise?: number
  praiseCount?: number
  /** 1 waits for review, 2 is approved, 3 rejected, 4 offline. */
  state: number
  /** Why it was rejected. */
  reason?: string
  /** 1 takes comments. */
  isOpenComment?: number
}

export interface PostFileRecord {
  id: string
  path: string
  fileType: number
}

export const getPostDetail = (contentId: string) =>
  inquiryHttp.post<ApiResponse<InquiryPost>>(
    '/bbsapi/api/content/getContentDetail',
    { contentId },
    AS_READER,
  )

export interface NewPost {
  /** Of the post that is changed. */
  id?: string
  plateCode: string
  title: string
  content: string
  address: string
  /** Ids, and names, joined by commas. */
  fileIds: string
  topicIds: string
  topicName: string
}

export const publishPost = (post: NewPost) =>
  inquiryHttp.post<ApiResponse>('/bbsapi/api/content/saveOrUpdateMyContent', post, asAuthor())

const actions = (url: string) => (contentId: string) =>
  inquiryHttp.post<ApiResponse>(url, { contentId }, AS_READER)

export const delTopicContent = actions('/bbsapi/api/content/delContent')
export const addPraise = actions('/bbsapi/api/content/addPraise')
export const delPraise = actions('/bbsapi/api/content/delPraise')

export const getTopicList = (query: PageQuery & { plateCode: string }) =>
  inquiryHttp.post<ListResponse<InquiryTopic>>('/bbsapi/api/topic/getTopicList', query)

export const getTopicInfo = (topicId: string) =>
  inquiryHttp.post<ApiResponse<InquiryTopic>>('/bbsapi/api/topic/getTopicInfo', { topicId })

/** A topic's posts: 3 the newest first, 4 the most praised. */
export const getPostByTopic = (query: PageQuery & { topicId: string; type: 3 | 4 }) =>
  inquiryHttp.post<ListResponse<InquiryPost>>(
    '/bbsapi/api/topic/getContentByTopic',
    query,
    AS_READER,
  )
