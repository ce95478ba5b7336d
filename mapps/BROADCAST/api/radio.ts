import type { ListAnswer, PageQuery } from 'kit/answer'
import { AS_FORM } from 'kit/http'
import { signedRequest } from 'kit/signedRequest'

export interface RadioChannel {
  id: string | number
  channelName: string
  coverImg?: string
  /** Address of the stream. */
  url: string
  /** The channel's own web page; it carries a query already. */
  shareUrl?: string
  /** 1 shows the channel by `otherUrl`. */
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

/** The site that a link named; the host's own without one. */
interface OfSite {
  siteId?: string
}

const PATH = '/rftapi/api/rft'
/** The service has television programmes, too. */
const RADIO = 2
const FORM = { headers: AS_FORM }

/** The live channels. */
export const getLiveList = () =>
  signedRequest.get<ListAnswer<RadioChannel>>(`${PATH}/getLiveList`, { type: RADIO })

/** The categories, each with a choice of its programmes. */
export const getCategoryChoiceProgramList = (siteId?: string) =>
  signedRequest.get<ListAnswer<RadioCategory>>(`${PATH}/getCategoryChoiceProgramList`, {
    type: RADIO,
    siteId,
  })

/** All programmes of a category. */
export const getChoiceProgramListByCategoryId = (
  query: PageQuery & OfSite & { categoryId: string },
) =>
  signedRequest.post<ListAnswer<RadioProgramme>>(
    `${PATH}/getChoiceProgramListByCategoryId`,
    { ...query, platform: 'h5', type: RADIO },
    FORM,
  )

export const getProgramDetail = (programId: string) =>
  signedRequest.get<Partial<RadioProgramme>>(`${PATH}/getProgramDetail`, { programId })

/** A programme's episodes, the newest (0) or the oldest (1) first. */
export const getProgramVodList = (query: PageQuery & OfSite & { programId: string; sort: 0 | 1 }) =>
  signedRequest.post<ListAnswer<ProgrammeVod>>(`${PATH}/getProgramVodList`, query, FORM)

/** Whether a list has more pages: the service counts them, and a list without a count is whole. */
export const hasMore = ({ pages }: ListAnswer<unknown>, { pageNum }: PageQuery) =>
  pageNum < Number(pages ?? 0)
