import { emptyIfMissing, isFileMissing } from 'kit/api/missingFiles'
import type { ApiResponse, ListResponse, PageQuery } from 'kit/api/responses'
import { isOutcomeUnknown, keepErrorListener, reportErrors, type ResultPair } from 'kit/http'
import type { NewsRecord } from 'kit/news/types'
import { CardType } from '#content'
import { apiClient, fileClient } from '#http'

export type { NewsRecord }

/** A content as its own page shows it. */
export interface ArticleDetail {
  id: string
  title: string
  contentType: number
  publishTime: string
  description?: string
  /** HTML. */
  txt?: string
  /** 1 when comments are open. */
  isComment?: number
  picList?: { contentId: string; imgPath: string; description: string }[]
  moVideoPath?: string
  mCoverImg_s?: string
  mediaName?: string
  userName?: string
  channelId: string
  channelCode: string
  commentCount: number
  praiseCount: number
  /** 1 when the reader praised it. */
  isPraise: number
  /** 1 when the reader keeps it. */
  isCollect?: number
}

export interface TopicPage {
  topicDetail: { title: string; mTopicLogo?: string; description?: string }
  dataList: NewsRecord[]
  channelList?: TopicChannel[]
}

export interface TopicChannel {
  /** Also the group by which the content system lists it. */
  id: string
  name: string
  /** Address of its published first page. */
  groupJsonUrl: string
  contentList: NewsRecord[]
}

/** How often a content was read and answered. */
export interface NewsStatistics {
  id: string
  readCount: number
}

/** A page of a list; only those that aren't published files have an envelope. */
export interface NewsList extends ListResponse<NewsRecord> {
  /** Takes the place of `list` in published files of topics. */
  dataList?: NewsRecord[]
}

interface ContentSearch extends PageQuery {
  channelId: string
  channelCode: string
  keyword?: string
  /** 0 searches the whole text, 1 the title. */
  searchType?: number
}

const segment = encodeURIComponent

/** `2027-5-6 08:00:00` as the folder `2027/05/06`. */
const folderOf = (date: string) =>
  date
    .split(/\D+/, 3)
    .map((piece) => piece.padStart(2, '0'))
    .join('/')

/** First pages are published files: they may hold several pages' worth of entries. */
const isPublished = (pageNum?: number) => !pageNum || pageNum === 1

/** Loads a file with a list. The list is empty if the file doesn't exist. */
const getListFile = (path: string) => emptyIfMissing(apiClient.get<NewsList>(path), { list: [] })

export function getChannelNewsList({
  channelCode,
  ...query
}: Partial<PageQuery> & { channelCode: string; channelId: string }) {
  return isPublished(query.pageNum)
    ? getListFile(`/json/channel/${segment(channelCode)}/list.json`)
    : apiClient.get<NewsList>('/contentapi/api/content/getContentList', query)
}

export const getChannelNewsSwiperList = (alias: string) =>
  getListFile(`/json/carousel/${segment(alias)}.carouseljson`)

export function getNewsDetail({
  isRequestJson,
  date = '',
  ...query
}: {
  /** Reads the file that was published on `date`. */
  isRequestJson?: boolean
  date?: string
  id: string
  contentType: number
}) {
  return isRequestJson
    ? apiClient.get<ArticleDetail>(
        `/json/content/${folderOf(date)}/${segment(query.id)}.detailjson`,
      )
    : apiClient.get<ArticleDetail & ApiResponse>('/contentapi/api/content/getContentDetail', query)
}

export const getStyleCardContent = ({
  styleCardType,
  ...query
}: PageQuery & { styleCardType: number; styleCardId: string; channelId: string }) =>
  apiClient.get<NewsList>(
    styleCardType === CardType.CARD_TYPE_5
      ? '/contentapi/api/styleCard/getTopicInfo'
      : '/contentapi/api/styleCard/getStyleCardContentList',
    query,
  )

type TopicNews = Partial<TopicPage> & NewsList

const getTopicContents = (query: Partial<PageQuery> & { topicId: string }) =>
  apiClient.get<TopicNews>('/contentapi/api/topic/getTopicContents', query)

/** If the server rejects a request for the first page of a topic, the topic is gone, so a retry can't help. */
async function markRejectionAsPermanent<News extends NewsList>(
  request: Promise<ResultPair<News>>,
): Promise<ResultPair<News>> {
  const result = await request
  const [, error] = result
  if (!error || isOutcomeUnknown(error)) return result
  return [undefined, { ...error, msg: error.msg || '专题不存在或已下线', isPermanent: true }]
}

/**
 * Returns the topic itself with its first items, or on later pages only `list`. News lists without the date of
 * a topic don't say where its file is. Then the first page is only a `list`, too.
 */
export async function getTopicNewsList({
  date,
  ...query
}: Partial<PageQuery> & { topicId: string; date: string }) {
  if (!isPublished(query.pageNum)) return getTopicContents(query)
  const continueLoad = keepErrorListener()
  const id = segment(query.topicId)
  const file = `/json/topic/${folderOf(date)}/${id}/${id}.topicjson`
  const published = await apiClient.get<TopicNews>(file)
  if (!isFileMissing(published[1])) return published
  return continueLoad(() => reportErrors(markRejectionAsPermanent(getTopicContents(query))))
}

export function getTopicChildChannelNewsList({
  jsonPath,
  ...query
}: Partial<PageQuery> & { groupId: string; jsonPath?: string }) {
  const isFirstPage = isPublished(query.pageNum)
  if (jsonPath && isFirstPage) return fileClient.get<NewsList>(jsonPath)
  const request = apiClient.get<NewsList>('/contentapi/api/topic/getTopicChannelContentList', query)
  return isFirstPage ? reportErrors(markRejectionAsPermanent(request)) : request
}

/** Searches a channel and its children; without a keyword it lists them. */
export const getChannelAllContent = ({
  pageNum,
  pageSize,
  channelId,
  channelCode,
  keyword,
  searchType,
}: ContentSearch) =>
  apiClient.post<NewsList>('/contentapi/api/content/getChannelAllContents', {
    pageNum,
    pageSize,
    channelId,
    channelCode,
    keyword,
    searchType,
  })

/** Searches the whole site. */
export const searchAllContentV3 = (search: ContentSearch) =>
  apiClient.post<NewsList>('/contentapi/api/content/search/v3', search)

/** The playlist in which an audio stands. */
export const getAudioList = (audio: { audioId: string; channelId: string; channelCode: string }) =>
  apiClient.post<NewsList>('/contentapi/api/content/getAudioListBySort', audio)

/** @param contentIds `<id>_<contentType>`, joined by commas */
export const requestNewsStatistics = (contentIds: string) =>
  apiClient.post<ListResponse<NewsStatistics>>('/auxiliaryapi/api/read/getStatisticsCountBatch', {
    contentIds,
  })
