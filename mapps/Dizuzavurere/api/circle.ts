import type { ListResponse, PageQuery } from 'kit/api/responses'
import { AS_ANYBODY, AS_READER, practiceHttp } from '#http'

/** Somebody whom the reader follows; of type 1 a volunteer. */
interface Followed {
  id: string
  type: number
  name?: string
  coverImg?: string
}

export const getMyFollow = (query: PageQuery) =>
  practiceHttp.get<ListResponse<Followed>>('/cpcapi/vt/getMyFollow', query, AS_READER)

/** What a followed volunteer offers: an activity (type 1) or a service. */
export interface VolunteerCircleItem {
  id: string
  type: number
  name?: string
  volunteerName?: string
  volunteerheadImg?: string
  startTime?: string
  endTime?: string
  createTime?: string
  orderNum?: number
  recruitNum?: number
  enrollments?: number
  cover_s?: string
  cover?: string
  address?: string
  stage?: number
}

export const queryByFollow = (query: PageQuery & { isParty: 1 | 2 }) =>
  practiceHttp.get<ListResponse<VolunteerCircleItem>>(
    '/cpcapi/activity/queryByFollow',
    query,
    AS_ANYBODY,
  )

/** An article that a volunteer has shared. */
export interface VolunteerShareContent {
  contentId: string
  contentType: number
  title?: string
  createTime?: string
  mCoverImg?: string
  mCoverImg1?: string
  mCoverImg2?: string
  mCoverImg3?: string
  mListpattern?: number
  volunteerName?: string
  source?: string
}

/** The same for everybody, whoever reads. */
export const queryShareContent = (query: PageQuery) =>
  practiceHttp.get<ListResponse<VolunteerShareContent>>('/cpcapi/share/queryShareContent', {
    ...query,
    isParty: 2,
    userId: import.meta.env.VITE_PRACTICE_READER,
  })

/** A film of a media account. */
interface MediaVideo {
  id: string
  title?: string
  coverImg?: string
}

export const getMpVideoList = (
  query: PageQuery & { mediaId: string; contentTypes: string; isOwner: number },
) =>
  practiceHttp.get<ListResponse<MediaVideo>>(
    '/mpapi/api/mp/content/getContentListByType',
    query,
    AS_ANYBODY,
  )
