import type { ListResponse, PageQuery } from 'kit/api/responses'
import { withoutEmptyItems } from '#api/channels'
import { lifeClient, signedClient } from '#http'

/** What has a label, newest first; `type` 1 stands for all channels. */
type LabelQuery = PageQuery & {
  channelId: string
  siteId: string
  /** Such as 2026-03-12. */
  date?: string
  type?: 1
}

const byLabel = (path: string) => (query: LabelQuery) =>
  withoutEmptyItems(signedClient.post(`/contentapi/api/content/${path}`, query))

const labelSearches = {
  searchByLabel: byLabel('searchByLabel'),
  searchTyTimeByLabel: byLabel('h5/searchTyTimeByLabel'),
  searchWhTimeByLabel: byLabel('h5/searchWhTimeByLabel'),
}

/** The search that a setting or a link names; nothing else can be called that way. */
export const labelSearchOf = (name: string) =>
  Object.entries(labelSearches).find(([key]) => key === name)?.[1]

export const { searchByLabel } = labelSearches

/** The days between two that have something, each with 1. */
export const hotPoint = (query: {
  channelId: string
  startDate: string
  endDate: string
  type?: 1
}) => signedClient.post<Record<string, number>>('/contentapi/api/content/hotPoint', query)

export interface VenueActivity {
  id: string
  name?: string
  coverImg?: string
  /** 0 has ended, 1 hasn't begun, 2 is going on, 3 is full. */
  activityStatus?: number
  /** How many have signed up, and how many can. */
  entryCount?: number
  joinNumber?: number
  activityBeginTime?: string
  activityEndTime?: string
  location?: string
  url?: string
  /** Some have their page, title and picture only here. */
  data?: { url?: string; title?: string; mCoverImg_s?: string; mCoverImg1_s?: string }
}

/** What happens in the town's venues on a day. They belong to one tenant, whoever asks. */
export const findNewPage = (query: PageQuery & { typeIds: number[]; activityDate: string }) =>
  lifeClient.post<ListResponse<VenueActivity>>(
    '/venueclientapi/uvapi/ycy/activity/findNewPage',
    query,
    { headers: { lesseecode: 'zeb' } },
  )
