import type { ListResponse, PageQuery } from 'kit/api/responses'
import { circleHttp } from '#http'

export interface LiveItem {
  id?: string | number
  title?: string
  preCoverImg?: string
  preCoverVideoImg?: string
  liveCoverImg?: string
  /** 1 is announced; any other is on the air. */
  liveState: number
  /** Where it can be watched. */
  shareUrl: string
}

export const getLiveListByColumnCode = (query: PageQuery & { columnCode: string }) =>
  circleHttp.get<ListResponse<LiveItem>>('/liveapi/live/getColumnLiveWithStream', query)
