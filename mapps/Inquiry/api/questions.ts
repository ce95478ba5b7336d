import type { ApiResponse, ListResponse, PageQuery } from 'kit/api/responses'
import { AS_READER, asAuthor, inquiryHttp } from '#http'

/** How the handling of a question stands, by codes that advice shares. */
export interface Handling {
  /** 0 waits for review, 1 is approved, 2 rejected. */
  reviewStatus?: number
  acceptStatus?: number
  replyStatus?: number
}

/** A file that came with a question, a reply or a post. */
export interface AnnexFile {
  filePath: string
  /** 1 is a film, anything else a picture. */
  fileType?: number
}

export interface ReplyFile extends AnnexFile {
  /** Its name when it was uploaded. */
  originalFileName: string
}

/** What a citizen asked the departments. Titles and texts are as they were typed. */
export interface InquiryQuestion extends Handling {
  id: string
  /** Who asked it. */
  userId?: string
  title: string
  content: string
  submitTime: string
  visitNum?: number
  /** 0 came with pictures, 1 with a film; lists name them by themselves. */
  annexType?: number | ''
  annex?: AnnexFile[]
  imgUrlList?: string[]
  videoCover?: string
  /** Off for what its asker alone may read, and whoever proves a phone. */
  isPublic?: boolean
  /** 1 once its asker has rated the reply. */
  evaluateStatus?: number
  reply?: {
    /** Picture of the side that replies. */
    userHeadImg?: string
    /** Markup; none where a file says it all. */
    replyContent?: string
    annexList?: ReplyFile[]
  }
}

type Questions = ListResponse<InquiryQuestion>

/** Ids joined by commas; empty for all. */
export interface Classes {
  industryList: string
  regionalList: string
}

/** All questions of the departments, or those of a category such as "jiaoyu". */
type LatestQuery = PageQuery & (({ businessType: 1; byMe: false } & Classes) | { classify: string })

export const getLatestIssue = (query: LatestQuery) =>
  inquiryHttp.get<Questions>('/commonapi/home/latestIssue', query, AS_READER)

export const getLatestReply = (query: LatestQuery) =>
  inquiryHttp.get<Questions>('/commonapi/home/latestReply', query, AS_READER)

/** The questions that were read most between two days. */
export const getHotContentList = (
  query: PageQuery & Classes & { businessType: 1; startTime: string; endTime: string },
) => inquiryHttp.get<Questions>('/commonapi/content/hotContentsV2', query, AS_READER)

/** A department's questions, or what a search finds. */
export const getIssueByPage = (
  query: PageQuery & ({ departmentId: string } | ({ keywords: string; businessType: 1 } & Classes)),
) => inquiryHttp.get<Questions>('/commonapi/content/findByPage', query)

/** The reader's own questions. */
export const getMyIssueList = (page: PageQuery) =>
  inquiryHttp.post<Questions>(
    '/commonapi/content/getMyContent',
    { ...page, businessType: 1 },
    AS_READER,
  )

export const questionDetails = (contentId: string) =>
  inquiryHttp.get<ApiResponse<InquiryQuestion>>(
    '/commonapi/content/questionDetails',
    { contentId },
    AS_READER,
  )

/** A question as its form sends it. */
export interface NewQuestion {
  title: string
  content: string
  problemClassify: string
  industryClassify: string
  regionalClassify: string
  realName: string
  mobile: string
  isPublic: boolean
  /** The text message's code; empty where the host vouches for the phone. */
  verificationCode: string
  /** Joined by commas. */
  annexIds: string
  /** 1 with a film, else 0. */
  fileType: 0 | 1
  /** Where the form was opened from. */
  departmentId?: string
  classify?: string
}

export const postPublish = (question: NewQuestion) =>
  inquiryHttp.post<ApiResponse>(
    '/commonapi/content/contentPost',
    { businessType: 1, ...question, questionType: 1 },
    asAuthor(),
  )

/** Rates how a question was handled, with one to five stars. */
export const userEvaluate = (appraisal: {
  contentId: string
  satisfaction: number
  evaluateContent: string
}) => inquiryHttp.post<ApiResponse>('/commonapi/content/evaluate', appraisal, AS_READER)

/** Sends a code to the phone that is named in a question. */
export const sendMsgCode = (phone: string) =>
  inquiryHttp.post<ApiResponse>('/commonapi/content/sendSmsCode', { phone })

/** Sends a code to who wants to read a private question. */
export const sendMsgCode2 = (phone: string) =>
  inquiryHttp.post<ApiResponse>('/commonapi/home/sendSmsCode', { phone })

/** Whether the code lets somebody read a private question; refused when it doesn't. */
export const checkPrivateAccess = (access: { id: string; phone: string; code: string }) =>
  inquiryHttp.get<ApiResponse>('/commonapi/home/checkShareSmsCode', access)
