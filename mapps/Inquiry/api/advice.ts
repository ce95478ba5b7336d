import type { ApiResponse, ListResponse, PageQuery } from 'kit/api/responses'
import { JSON_OPTIONS } from 'kit/http'
import type { Handling } from '#api/questions'
import { AS_READER, asAuthor, inquiryHttp } from '#http'

interface AdviceReply {
  userNickName?: string
  /** Plain text with line breaks. */
  replyContent?: string
  createTime?: string
}

/** What a citizen advises the departments to do. */
export interface InquiryAdvice extends Handling {
  id: string
  /** The id, in lists that have it under this name. */
  contentId?: string
  title: string
  /** Plain text in lists, markup in the detail. */
  content: string
  userNickname: string
  userHeadImg?: string
  /** The picture where the other one is empty. */
  headImag?: string
  submitTime: string
  involveFieldsName?: string
  regionalClassifyName?: string
  /** The topic under which it was gathered. */
  activityId?: string
  topic?: string
  /** Why it was rejected, as lists say it; the detail says it by its first event. */
  rejectReason?: string
  events?: { describe: string }[]
  adoptStatus?: number
  replyList?: AdviceReply[]
  /** The reply where there is no list. */
  replyMessage?: string
  reply?: AdviceReply
  likeQuantity?: number
  isLiked?: boolean
  commentTotal?: number
}

type AdviceList = ListResponse<InquiryAdvice>

/** All advice that the keywords find, or that of one topic. */
export const getAdviceContentList = (
  query: PageQuery & ({ keywords: string } | { activityId: string }),
) =>
  inquiryHttp.post<AdviceList>(
    '/voxapi/custom/getContentList',
    { ...query, businessType: 2 },
    AS_READER,
  )

/** The reader's own advice. */
export const getMyAdviceList = (page: PageQuery) =>
  inquiryHttp.post<AdviceList>(
    '/voxapi/content/getMyContent',
    { ...page, businessType: 2 },
    AS_READER,
  )

export const adviceDetails = (contentId: string) =>
  inquiryHttp.get<ApiResponse<InquiryAdvice>>(
    '/voxapi/content/questionDetails',
    { contentId },
    AS_READER,
  )

export interface NewAdvice {
  title: string
  content: string
  /** Ids from the dictionary. */
  involveFields: string
  regionalClassify: string
  activityId: string
}

/** The server also asks for a place, which nobody gives here. */
export const postAdvice = (advice: NewAdvice) =>
  inquiryHttp.post<ApiResponse>(
    '/voxapi/content/contentPost',
    { ...advice, longitude: '', latitude: '', locationAddress: '', businessType: 2 },
    asAuthor(),
  )

/** How much advice concerns a field, or a county or district. */
export interface AdviceRankRow {
  fieldName?: string
  regionalClassifyName?: string
  count: number
}

export const getFeildRank = () =>
  inquiryHttp.post<ApiResponse<AdviceRankRow[]>>('/voxapi/custom/statByField', {}, JSON_OPTIONS)

export const getAreaRank = () =>
  inquiryHttp.post<ApiResponse<AdviceRankRow[]>>('/voxapi/custom/statByAccepter', {}, JSON_OPTIONS)
