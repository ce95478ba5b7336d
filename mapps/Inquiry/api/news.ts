import { emptyIfMissing } from 'kit/api/missingFiles'
import type { ApiResponse, ListResponse, PageQuery } from 'kit/api/responses'
import { getUserAgentValue } from 'kit/host/env'
import { inquiryHttp } from '#http'

/** An entry of a channel. The host opens it whole. */
export interface NewsRecord {
  id: string
  data: {
    title: string
    shorttitle?: string
    /** Whether a carousel writes the title on the picture. */
    showTitle?: boolean | number
    mCoverImg_s?: string
    mCarouselImg_s?: string
    createtime?: string
  }
}

/** Loads a file with a list. The list is empty if the file doesn't exist. */
const published = <Row>(path: string) =>
  emptyIfMissing(inquiryHttp.get<ListResponse<Row>>(path), { list: [] })

/** A channel's published entries, however many; further pages come from the content service. */
export const getChannelNewsList = ({
  code,
  ...query
}: { code: string } & Partial<PageQuery & { channelId: string }>) =>
  (query.pageNum ?? 1) === 1
    ? published<NewsRecord>(`/json/channel/${code}/list.json`)
    : inquiryHttp.get<ListResponse<NewsRecord>>('/contentapi/api/content/getContentList', query)

/** A channel, with the channels below it. */
export const getChannelList = (code: string) =>
  published<{ id: string; name: string; alias: string }>(`/json/channel/${code}.channeljson`)

export const getSwiperNewsList = (code: string) =>
  published<NewsRecord>(`/json/carousel/${code}.carouseljson`)

/** An episode of a programme. */
interface Episode {
  id: string
  title: string
  coverImg_s?: string
  programId: string
  period: string
}

export const getProgramVodList = (programId: string) =>
  inquiryHttp.post<ListResponse<Episode>>('/rftapi/api/rft/getProgramVodList', {
    pageNum: 1,
    pageSize: 10,
    programId,
    type: 1,
  })

/** What is read, as the log numbers it. */
const READ = { post: 41, question: 56, advice: 57 }

/** Counts a reading. Nobody waits for it, and it may fail. */
export const countRead = (kind: keyof typeof READ, id: string) =>
  inquiryHttp.get<ApiResponse>('/contentapi/api/content/addReadCountByLog', {
    id,
    type: READ[kind],
    ...(kind !== 'post' && { appId: getUserAgentValue('appId') }),
  })
