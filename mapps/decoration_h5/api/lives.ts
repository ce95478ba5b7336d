import type { ListResponse, PageQuery } from 'kit/api/responses'
import { liveClient } from '#http'

export interface LiveRecord {
  id?: string
  title?: string
  coverImg?: string
  cover_s?: string
  liveState?: number
  shareUrl?: string
  h5Url?: string
  url?: string
}

export const getColumnLiveList = (query: PageQuery & { columnId: string; siteId: string }) =>
  liveClient.get<ListResponse<LiveRecord>>('/liveapi/live/getColumnLiveList', query)
