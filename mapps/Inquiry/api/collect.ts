import type { ApiResponse, ListResponse, PageQuery } from 'kit/api/responses'
import { JSON_OPTIONS } from 'kit/http'
import { inquiryHttp } from '#http'

/** A topic ("议题") under which advice is gathered for a time. */
export interface CollectActivity {
  id: string
  topic: string
  imagePath?: string
  /** Plain text. */
  content?: string
  /** Who gathers the advice. */
  unitName?: string
  startTime: string
  endTime: string
  /** 2 was taken offline. */
  status?: number
  /** How much advice there is, and how many people take part. */
  contentQty?: number
  userQty?: number
}

/** 1 sorts by time, 2 by how much advice there is. */
export type CollectOrder = 1 | 2

export const getActivityHotList = (
  query: PageQuery & {
    queryType: CollectOrder
    /** 3 on the list of all, 2 elsewhere. */
    scopeType: 2 | 3
    /** Name of a county or district; empty for all. */
    location?: string
    keywords?: string
  },
) =>
  inquiryHttp.post<ListResponse<CollectActivity>>(
    '/voxapi/custom/getActivityHotList',
    query,
    JSON_OPTIONS,
  )

export const getCollectDetail = (id: string) =>
  inquiryHttp.post<ApiResponse<CollectActivity>>(
    '/voxapi/custom/getActivityDetail',
    { id },
    JSON_OPTIONS,
  )
