import type { ApiResponse, ListResponse, PageQuery } from 'kit/api/responses'
import type { HttpCall } from 'kit/http'
import { apiClient, uploadClient } from '#http'

/** A reader's question to a department of the town. */
export interface InquiryQuestion {
  id: string
  title: string
  /** Plain text with line breaks. */
  content: string
  /** 0 has pictures, 1 a video. */
  annexType: number
  imgUrlList?: string[]
  videoCover?: string
  userHeadImg?: string
  userNickname: string
  submitTime: string
  reviewStatus: number
  acceptStatus: number
  replyStatus: number
  evaluateStatus: number
  replyList?: InquiryReply[]
}

export interface InquiryReply {
  /** The department. */
  userNickName: string
  /** Rich text. */
  replyContent: string
}

export interface Annex {
  filePath: string
}

/** A question with all that became of it. */
export interface InquiryDetail extends InquiryQuestion {
  /** Pictures, or a video and its cover. */
  annex?: Annex[]
  events?: InquiryEvent[]
  reply?: InquiryReply
}

export interface InquiryEvent {
  status: number
  departmentName: string
  /** Who takes over, when the question is passed on. */
  transferDepartmentName?: string
  createTime: string
}

interface Department {
  id: string
  name: string
  childs?: Department[]
}

interface Area {
  name: string
  code: string
  childs?: Area[]
}

/** This service tells success by `code`, but for two of its calls. */
const BY_CODE = { hasCode: true }

/** Newest first, the same for every reader. */
export const getLatestIssueList = (pageNum: number, pageSize: number) =>
  apiClient.get<ListResponse<InquiryQuestion>>(
    '/inquiryapivandemir/home/latestIssue',
    { pageNum, pageSize },
    { custom: { ...BY_CODE, noUserId: true } },
  )

/** The reader's own questions. */
export const getMyInquiryList = (query: PageQuery) =>
  apiClient.post<ListResponse<InquiryQuestion>>('/inquiryapivandemir/content/getMyContent', query)

export const getQaDetailInfo = (contentId: string) =>
  apiClient.get<ApiResponse<InquiryDetail>>(
    '/inquiryapivandemir/content/questionDetails',
    { contentId },
    { custom: BY_CODE },
  )

export const getAllDepartmentList = () =>
  apiClient.get<ApiResponse<Department[]>>(
    '/inquiryapivandemir/department/getAllDepartment',
    {},
    { custom: BY_CODE },
  )

export const getContentTypeList = () =>
  apiClient.get<{ id: string; name: string }[]>('/json/inquiry/contentType.json')

export const getVdmrAreaList = () =>
  apiClient.get<{ childs?: Area[] }>('/json/inquiry/vandemir_area.json')

interface NewInquiry {
  realName: string
  mobile: string
  title: string
  content: string
  /** Ids of the uploaded files, joined by commas. */
  annexIds: string
  /** 1 with a video, else 0. */
  fileType: 0 | 1
  isPublished: true
  anonymous: boolean
  /** The department may call back. */
  returnVisit: boolean
  departmentId: string
  departmentName: string
  type: string
  areaCode: string
}

export const publishVdmrInquiry = (question: NewInquiry) =>
  apiClient.post<ApiResponse>('/inquiryapivandemir/content/contentPost', question)

export const FileType = { PICTURE: 0, VIDEO: 1 } as const

/** What the service keeps a file as. */
export interface UploadedFile {
  annexId: string
  path: string
}

/** Has a file kept for a question. Rejects when it isn't. */
export async function uploadQuestionFile(
  file: File,
  fileType: 0 | 1,
  options: Pick<HttpCall, 'onProgress' | 'onStart'>,
): Promise<UploadedFile> {
  const [answer, error] = await uploadClient.post<ApiResponse<UploadedFile>>(
    '/inquiryapi/public/uploadFile',
    { infoType: 0, fileType },
    { files: { file: [file] }, ...options },
  )
  if (!answer?.data?.annexId) throw error ?? new Error('Nothing was kept')
  return answer.data
}
