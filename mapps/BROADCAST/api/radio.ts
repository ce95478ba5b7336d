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
  otherUrl?: string
  siteId: string
}

export interface RadioProgramme {
  id: string | number
  programName: string
  cover?: string
  summary?: string
}

interface RadioCategory {
  categoryId: string | number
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
  visitCount?: number
  /** In milliseconds. */
  length?: number
  channelId: string | number
  siteId: string
}

/** Without `siteId` the API uses the host app's site. */
interface SiteQuery {
  siteId?: string
}

const PATH = '/rftapi/api/rft'
/** Type of radio programmes; the API also has television. */
const RADIO = 2
const FORM_REQUEST = { headers: FORM_HEADERS }

/** Returns the radio channels. */
export const getLiveList = () =>
  signedRequest.get<ListResponse<RadioChannel>>(`${PATH}/getLiveList`, { type: RADIO })

/** Returns the categories, each with a selection of its programmes. */
export const getCategoryChoiceProgramList = (siteId?: string) =>
  signedRequest.get<ListResponse<RadioCategory>>(`${PATH}/getCategoryChoiceProgramList`, {
    type: RADIO,
    siteId,
  })

/** Returns all programmes of a category. */
export const getChoiceProgramListByCategoryId = (
  query: PageQuery & SiteQuery & { categoryId: string },
) =>
  signedRequest.post<ListResponse<RadioProgramme>>(
    `${PATH}/getChoiceProgramListByCategoryId`,
    { ...query, platform: 'h5', type: RADIO },
    FORM_REQUEST,
  )

export const getProgramDetail = (programId: string) =>
  signedRequest.get<Partial<RadioProgramme>>(`${PATH}/getProgramDetail`, { programId })

/** Returns the episodes of a programme. `sort`: 0 is newest first, 1 is oldest first. */
export const getProgramVodList = (
  query: PageQuery & SiteQuery & { programId: string; sort: 0 | 1 },
) =>
  signedRequest.post<ListResponse<ProgrammeVod>>(`${PATH}/getProgramVodList`, query, FORM_REQUEST)

/** Returns whether there is another page. A list without `pages` has only one. */
export const hasMore = ({ pages }: ListResponse<unknown>, { pageNum }: PageQuery) =>
  pageNum < Number(pages ?? 0)
