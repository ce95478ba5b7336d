import type { ApiResponse, ListResponse, PageQuery } from 'kit/api/responses'
import type { NewsRecord } from '#api/news'
import { apiClient } from '#http'

/** An account under which somebody publishes. */
export interface MediaAccount {
  id: string
  /** Its owner, as the community knows them. */
  userId?: string
  name: string
  logo?: string
  backgroundPic?: string
  /** 1 when its owner has been verified. */
  isVipAuthentication?: number
  rank?: string
  subscribeCount?: number
  visitCount?: number
  contentCount?: number
  personnalSign?: string
  /** Rich text. */
  description?: string
  /** 6 is a reporter, whose articles are found by `rbacUserId`. */
  mediaType?: number
  rbacUserId?: string
  /** 1 when the reader follows it. */
  isSubscribe?: number
}

/** An article, snapshot, video or recording of a media account. */
export interface MediaContent {
  id: string
  title: string
  publishTime: string
  /** Rich text. */
  txt?: string
  moVideoPath?: string
  mCoverImg_s?: string
  mediaHeadImg?: string
  sourceName?: string
  isVipAuthentication?: number
}

type News = ListResponse<NewsRecord>
type Accounts = ListResponse<MediaAccount>

export const getHotContentList = (pageNum: number, pageSize: number) =>
  apiClient.post<News>('/mpapi/api/mp/content/getHotContentList', { pageNum, pageSize })

export const getHotContentListV2 = (pageNum: number, pageSize: number) =>
  apiClient.post<News>('/mpapi/api/mp/content/getHotContentListV2', { pageNum, pageSize })

/** What the accounts publish that the reader follows. */
export const getUserFollowList = (pageNum: number, pageSize: number) =>
  apiClient.post<News>('/mpapi/api/mp/content/getUserAttentionContentList', { pageNum, pageSize })

export const getSubscribeRecommendList = () =>
  apiClient.post<Accounts>('/mpapi/api/mp/media/getRecommendMediaList', {})

/** The groups of accounts below a group; the outermost without a code. */
export const getSubscribeGroupByCode = (code?: string) =>
  apiClient.post<ListResponse<{ code: string; name: string; pid: string }>>(
    '/mpapi/api/mp/media/getGroupListByCode',
    { code },
  )

export const getSubscribeListByCode = (code: string, pageNum: number, pageSize: number) =>
  apiClient.post<Accounts>('/mpapi/api/mp/media/getGroupMediaListByCode', {
    code,
    pageNum,
    pageSize,
  })

export const getSubscribeInfo = (mediaId: string) =>
  apiClient.post<ApiResponse & MediaAccount>('/mpapi/api/mp/media/getMediaInfoV3', { mediaId })

interface MediaNewsQuery extends PageQuery {
  mediaId: string
  isOwner: 0
  /** Numbers of the wanted kinds, joined by commas. */
  contentTypes: string
}

export const getSubscribeNewsList = (query: MediaNewsQuery) =>
  apiClient.post<News>('/mpapi/api/mp/content/getContentListByType', query)

export const getSubscribeNewsDetail = (query: { contentId: string }) =>
  apiClient.post<ApiResponse & MediaContent>('/mpapi/api/mp/content/getContentDetailV2', query)

/** A reporter's articles, without the `data` that other lists wrap them in. */
export const getReporterNewsList = (query: PageQuery & { editorId: string }) =>
  apiClient.get<ListResponse<NewsRecord['data']>>(
    '/contentapi/api/content/getContentListByEditorId',
    query,
  )

interface MediaSearch extends PageQuery {
  keyword: string
  /** The recommendation card whose accounts are searched. */
  styleCardId: string
}

export const searchSubscribeList = (query: MediaSearch) =>
  apiClient.post<Accounts>('/mpapi/api/mp/media/getMediaList', query)

/** The accounts of a recommendation card. */
export const getStyleCardSubscribeList = (query: MediaSearch) =>
  apiClient.post<ListResponse<{ id: string; data: MediaAccount }>>(
    '/contentapi/api/styleCard/getMpInfo',
    query,
  )
