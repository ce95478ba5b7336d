import type { ApiResponse, ListResponse, PageQuery } from 'kit/api/responses'
import type { Comment } from 'kit/community/types'
import type { Praise } from '#api/posts'
import { circleHttp } from '#http'

/** What is commented on: 1 is a post, 2 a question. */
export type CommentType = 1 | 2

/** A comment below a post or a question, or an answer to one. */
export interface ContentComment {
  id: string
  content: string
  userId?: string
  userName: string
  userImg?: string
  /** Whom it answers among the answers. */
  replyUserName?: string
  praiseCount?: number
  /** How many answers it has. */
  commentCount?: number
  /** The same with those that wait for review or were rejected. */
  allCommentCount?: number
  createtime: string
  state?: Comment['state']
  reason?: string
}

interface ListedComment extends Comment {
  /** 1 stands below a post, anything else below a question. */
  commentsType?: number
}

/** A comment that the reader wrote. */
export interface SentComment extends ListedComment {
  /** The comment that it answers; empty for none. */
  pid: string
  /** Whom it is about. */
  beUserId?: string
}

/** A comment that the reader got. */
export interface ReceivedComment extends ListedComment {
  /** 1 as long as the reader hasn't opened it. */
  redType?: number
}

type Comments = ListResponse<ContentComment>
type PraiseQuery = { commentId: string; type: CommentType }

/** The path is the server's; an author also sees what isn't approved. */
const lists = (path: string) => (query: PageQuery & { contentId: string }) =>
  circleHttp.post<Comments>(path, query)

export const getFirstContentCommentList = lists('/cityapi/comment/getFirstContentCommentList')
export const getFirstContentCommentReviewList = lists('/cityapi/personal/getFirstCommentList')

/** All answers to a comment. */
export const getChildrenComment = (id: string) =>
  circleHttp.post<Comments>('/cityapi/comment/getChildrenComment', { id })

export const getChildrenCommentReview = (id: string) =>
  circleHttp.post<Comments>('/cityapi/personal/getChildrenCommentList', { id })

export interface NewComment {
  contentId: string
  content: string
  /** The comment that this one answers; empty for none. */
  pid: string
  type: CommentType
}

/** @param userId the author. Another user may log in while the request waits in the background. */
export const addContentComment = (userId: string, comment: NewComment) =>
  circleHttp.post<ApiResponse>('/cityapi/comment/addContentComment', { ...comment, userId })

export const deleteContentComment = (id: string) =>
  circleHttp.post<ApiResponse>('/cityapi/comment/deleteContentComment', { id })

export const addPraiseComment = (query: PraiseQuery) =>
  circleHttp.post<Praise>('/cityapi/comment/addPraise', query)

export const delPraiseComment = (query: PraiseQuery) =>
  circleHttp.post<Praise>('/cityapi/comment/delPraise', query)

/** Comments that the reader wrote. */
export const getMyCommentList = (page: PageQuery) =>
  circleHttp.post<ListResponse<SentComment>>('/cityapi/comment/getMyCommentList', page)

/** Comments that the reader got. */
export const getReplyCommentList = (page: PageQuery) =>
  circleHttp.post<ListResponse<ReceivedComment>>('/cityapi/comment/getReplyCommentList', page)

/** How many of those are new. */
export const getCommentsCount = () =>
  circleHttp.post<ApiResponse<number>>('/cityapi/personal/commentsCount', {})

/** The reader has opened one. */
export const delRedType = (comment: { id: string; commentsUserId: string }) =>
  circleHttp.post<ApiResponse>('/cityapi/personal/clickOn', comment)
