import type { ApiResponse, ListResponse } from 'kit/api/responses'
import { apiClient } from '#http'

/** The latest issue of a paper. */
export interface PaperPeriod {
  id: string
  /** Names the paper. */
  code: string
  /** Its day, as the server writes it. */
  periodTime: string
  /** The front page. */
  periodImg: string
  editionCount: number
  articleCount: number
}

/** What a page of an issue lists. */
export interface PaperHeadline {
  id: string
  title: string
}

interface PaperPage {
  /** What it reports on. */
  editionName?: string
  /** The page as it is printed. */
  editionImg?: string
  articleList: PaperHeadline[]
}

/** An issue with its pages in order. */
interface PaperIssue {
  /** The paper's. */
  name?: string
  editionList: PaperPage[]
}

export interface PaperArticle {
  id: string
  title: string
  /** The line above the headline. */
  pretitle?: string
  /** The line below it. */
  subtitle?: string
  periodTime: string
  /** `picText` is HTML. */
  picList?: { id: string; url: string; picText?: string }[]
  /** HTML. */
  content: string
  /** The same as plain text. */
  txt: string
}

export const getLastPaperPeriod = () =>
  apiClient.post<ListResponse<PaperPeriod>>('/newspaperapi/api/newspaper/getLastPeriodList', {})

export const getPeriodInfo = (code: string, date: string) =>
  apiClient.post<PaperIssue & ApiResponse>('/newspaperapi/api/newspaper/getPeriodInfo', {
    code,
    date,
  })

export const getArticleInfo = (articleId: string) =>
  apiClient.post<PaperArticle & ApiResponse>('/newspaperapi/api/newspaper/getArticleInfo', {
    articleId,
  })

export const getLastPeriodTimeByCode = (code: string) =>
  apiClient.post<ApiResponse & { periodTime: string }>(
    '/newspaperapi/api/newspaper/getLastPeriodTimeByCode',
    { code },
  )

/** An issue as the edition's own web pages publish it. */
export function getPeriodInfoByJson(code: string, date: string) {
  const [year, month, day] = date.split(/\D+/).map((piece) => piece.padStart(2, '0'))
  const paper = encodeURIComponent(code)
  return apiClient.get<PaperIssue>(
    `/epaper/json/${year}-${month}/${paper}/${year}-${month}-${day}.json`,
  )
}
