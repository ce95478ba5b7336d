import type { ListResponse, PageQuery } from 'kit/api/responses'
import { signedRequest } from 'kit/api/signedRequest'
import { FORM_HEADERS } from 'kit/http'

export interface RadioChannel {
  id: string | number
  channelName: string
  coverImg?: string
  /** URL of the stream. */
  url: string
  /** URL of the channel's web page. Already has a query string. */
  shareUrl?: string
  /** 1: the web page is `otherUrl` instead of `shareUrl`. */
  linkType?: number
  /** Has no query string. */
  otherUrl?: string
  siteId: string
}

/** A programme with its episodes, such as a series. */
export interface RadioProgramme {
  id: string | number
  programName: string
  cover?: string
  summary?: string
}

interface RadioCategory {
  categoryId: string | number
  /** Name of the category. */
  category?: string
  programList?: RadioProgramme[]
}

/** An episode of a programme. */
export interface ProgrammeVod {
  id: string | number
  title: string
  coverImg?: string
  /** "YYYY-MM-DD HH:mm:ss" */
  createtime?: string
  /** How often it was played. */
  visitCount?: number
  /** Duration in milliseconds. */
  length?: number
  channelId: string | number
  siteId: string
}

interface SiteQuery {
  /** Counts only in browsers. In the host app, `signedRequest` replaces it by the id of the host's site. */
  siteId?: string
}

const API_PATH = '/rftapi/api/rft'
/** Type of radio programmes. The API also has television programmes. */
const RADIO = 2
const FORM_OPTIONS = { headers: FORM_HEADERS }

/** Returns the radio channels, which broadcast live. */
export const getLiveList = () =>
  signedRequest.get<ListResponse<RadioChannel>>(`${API_PATH}/getLiveList`, { type: RADIO })

/** Returns the categories, each with a selection of its programmes. */
export const getCategoryChoiceProgramList = (siteId?: string) =>
  signedRequest.get<ListResponse<RadioCategory>>(`${API_PATH}/getCategoryChoiceProgramList`, {
    type: RADIO,
    siteId,
  })

/** Returns a page of all programmes in a category. */
export const getChoiceProgramListByCategoryId = (
  query: PageQuery & SiteQuery & { categoryId: string },
) =>
  signedRequest.post<ListResponse<RadioProgramme>>(
    `${API_PATH}/getChoiceProgramListByCategoryId`,
    { ...query, platform: 'h5', type: RADIO },
    FORM_OPTIONS,
  )

export const getProgramDetail = (programId: string) =>
  signedRequest.get<Partial<RadioProgramme>>(`${API_PATH}/getProgramDetail`, { programId })

interface EpisodeQuery extends PageQuery, SiteQuery {
  programId: string
  /** 0: newest first. 1: oldest first. */
  sort: 0 | 1
}

/** Returns a page of a programme's episodes. */
export const getProgramVodList = (query: EpisodeQuery) =>
  signedRequest.post<ListResponse<ProgrammeVod>>(
    `${API_PATH}/getProgramVodList`,
    query,
    FORM_OPTIONS,
  )

/** Returns whether a list has another page. Without `pages` there is only one. */
export const hasMore = ({ pages }: ListResponse<unknown>, { pageNum }: PageQuery) =>
  pageNum < Number(pages ?? 0)
