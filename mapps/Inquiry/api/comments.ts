import type { ApiResponse, ListResponse, PageQuery } from 'kit/api/responses'
import { AS_READER, asAuthor, inquiryHttp } from '#http'

/** A comment on a question, an advice or a post. */
export interface InquiryComment {
  id: string
  userAvatar?: string
  userNickname: string
  createTime?: string
  /** The same, as the posts' service writes it. */
  createtime?: string
  content: string
  likeQuantity?: number
  isLiked?: boolean
  /** The first answers, and how many there are in all. */
  replyComments?: InquiryComment[]
  commentQuantity?: number
  /** Whom it answers among the answers. */
  replyTargetUsername?: string
}

type Comments = ListResponse<InquiryComment>

/** What stands at once below a question or an advice; without `findRoot` the answers to a comment. */
type CommentsQuery = PageQuery & { id: string; findRoot: boolean }

export const getComments = (query: CommentsQuery) =>
  inquiryHttp.get<Comments>('/commonapi/comment/getComments', query, AS_READER)

export const getAdviceComments = (query: CommentsQuery) =>
  inquiryHttp.get<Comments>('/voxapi/comment/getComments', query, AS_READER)

/** The comments on a post, which have no answers. */
export const getTopicCommentList = (query: PageQuery & { contentId: string }) =>
  inquiryHttp.post<Comments>(
    '/bbsapi/api/contentComment/getFirstContentCommentList',
    query,
    AS_READER,
  )

interface NewComment {
  linkId: string
  content: string
  /** The comment that it answers. */
  commentId?: string
}

export const comment = (given: NewComment) =>
  inquiryHttp.post<ApiResponse>('/commonapi/comment/comment', { ...given, type: 1 }, asAuthor())

export const adviceComment = (given: NewComment) =>
  inquiryHttp.post<ApiResponse>('/voxapi/comment/comment', { ...given, type: 3 }, asAuthor())

export const addTopicComment = (given: { contentId: string; content: string }) =>
  inquiryHttp.post<ApiResponse>('/bbsapi/api/contentComment/addContentComment', given, asAuthor())

/** What is liked: 1 is the question or advice, 2 a comment on it. */
type Liked = 1 | 2

/** One call likes and takes the like back. It gives the new number of likes. */
const likes = (url: string) => (type: Liked, linkId: string) =>
  inquiryHttp.post<ApiResponse<number>>(url, { type, likeType: 1, linkId }, AS_READER)

export const doLike = likes('/commonapi/like/doLike')
export const doAdviceLike = likes('/voxapi/like/doLike')

/** A comment in the lists of the reader's own, with the advice that it belongs to. */
export interface InteractComment {
  id: string
  userAvatar?: string
  userNickname: string
  createTime?: string
  /** 0 waits for review, 2 was rejected. */
  status: number
  content?: string
  linkId: string
  linkTitle: string
}

const ownLists = (url: string) => (page: PageQuery) =>
  inquiryHttp.get<ListResponse<InteractComment>>(url, { ...page, linkType: 3 }, AS_READER)

/** What others wrote on the reader's advice. */
export const getMyAdviceReceiveComments = ownLists('/voxapi/comment/getMyReceiveComments')
/** What the reader wrote on advice. */
export const getMyAdviceComment = ownLists('/voxapi/comment/getMyComment')
