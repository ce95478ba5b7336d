import type { ApiResponse, ListResponse, PageQuery } from 'kit/api/responses'
import { byPages } from '#api/lists'
import { AS_READER, practiceHttp } from '#http'

export interface PracticeMessage {
  id: string
  /** What it is about, and so where it leads. */
  msgCode: string
  title?: string
  content?: string
  remark?: string
  sendUserName?: string
  contentId?: string
  /** What it is about when there is no content. */
  bizId?: string
  contentType?: number
  jumpUrl?: string
  createTime?: string
}

export const getUserMsgList = (query: PageQuery) =>
  byPages(
    practiceHttp.post<ListResponse<PracticeMessage>>(
      '/memberapi/api/msg/getUserMsgList',
      query,
      AS_READER,
    ),
  )

/** Marks all messages of the reader as read. */
export const readMsg = () => practiceHttp.post<ApiResponse>('/memberapi/api/msg/readMsg', {})
