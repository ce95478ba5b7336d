import { signedRequest } from 'kit/signedRequest'

/** The envelope of a list. */
export interface Listed<Row> {
  /** 200 is a success, in most calls as text. */
  status?: string | number
  list?: Row[]
  /** Number of pages. */
  pages?: number
  total?: number
}

export interface RadioChannel {
  id: string | number
  channelName: string
  coverImg?: string
  /** Address of the stream. */
  url: string
  /** The channel's own web page; it carries a query already. */
  shareUrl: string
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

export interface RadioCategory {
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

interface PageQuery {
  pageNum: number
  pageSize: number
  siteId?: string
}

const PATH = '/rftapi/api/rft'
/** The service has television programmes, too. */
const RADIO = 2
const FORM = { headers: { 'content-type': 'application/x-www-form-urlencoded' } }

/** The live channels. */
export const getLiveList = () =>
  signedRequest.get<Listed<RadioChannel>>(`${PATH}/getLiveList`, { type: RADIO })

/** The categories, each with a choice of its programmes. */
export const getCategoryChoiceProgramList = (siteId?: string) =>
  signedRequest.get<Listed<RadioCategory>>(`${PATH}/getCategoryChoiceProgramList`, {
    type: RADIO,
    siteId,
  })

/** All programmes of a category. */
export const getChoiceProgramListByCategoryId = (query: PageQuery & { categoryId: string }) =>
  signedRequest.post<Listed<RadioProgramme>>(
    `${PATH}/getChoiceProgramListByCategoryId`,
    { ...query, platform: 'h5', type: RADIO },
    FORM,
  )

export const getProgramDetail = (programId: string) =>
  signedRequest.get<Partial<RadioProgramme>>(`${PATH}/getProgramDetail`, { programId })

/** A programme's episodes, the newest (0) or the oldest (1) first. */
export const getProgramVodList = (query: PageQuery & { programId: string; sort: 0 | 1 }) =>
  signedRequest.post<Listed<ProgrammeVod>>(`${PATH}/getProgramVodList`, query, FORM)

/** Whether the body is the service's own: a list counts whatever its status, nothing else but a success. */
export const isAnswer = (body?: Listed<unknown>): body is Listed<unknown> =>
  Array.isArray(body?.list) || (body instanceof Object && String(body.status ?? 200) === '200')

/** A page of a list, as `PagedList` takes it; nothing where the server gave none. */
export function toPage<Row>(body: Listed<Row> | undefined, page: number) {
  if (!isAnswer(body)) return
  return { rows: body.list ?? [], more: page < Number(body.pages ?? 0) }
}
