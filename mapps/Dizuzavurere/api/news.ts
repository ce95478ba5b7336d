import { emptyIfMissing } from 'kit/api/missingFiles'
import type { ApiResponse, ListResponse, PageQuery } from 'kit/api/responses'
import { isInHost } from 'kit/host/env'
import { byPages } from '#api/lists'
import { AS_FILE, practiceHttp } from '#http'

/** The channel of the practice's news. */
export const NEWS = 'wenmingshijian'

/** An entry of a channel. The host opens it whole. */
export interface ChannelArticle {
  id: string
  contentType?: number
  data: {
    title?: string
    shorttitle?: string
    sourceName?: string
    publishTime?: string
    url?: string
    otherUrl?: string
    mCoverImg?: string
    mCoverImg_s?: string
    mCarouselImg?: string
    mCarouselImg_s?: string
    /** 4 has no picture. */
    mListpattern?: number
  }
}

export interface PracticeChannel {
  id: string
  name: string
  alias?: string
  longCode?: string
  fullName?: string
  recommendCode?: string
  /** 5 shows a page. */
  channelType?: number
  linkUrl?: string
  /** Where its first articles are published, and those that slide above them. */
  jsonPath?: string
  carouselJsonPath?: string
}

/** A channel, with the channels below it. */
export interface PracticeChannelConfig extends PracticeChannel {
  list?: PracticeChannel[]
  /** Where a card with some of its articles is published. */
  styleCardJsonPath?: string
}

/** A card of articles; the first one counts. */
export interface NewsStyleCard {
  list?: { data?: { channelCode?: string; list?: ChannelArticle[] } }[]
}

type Articles = ListResponse<ChannelArticle>

const file = <Body>(address: string) => practiceHttp.get<Body>(address, undefined, AS_FILE)

/** Loads a file with a list. The list is empty if the file doesn't exist. */
const listFile = <Body extends ListResponse<unknown>>(address: string) =>
  emptyIfMissing(file<Body>(address), { list: [] })

export const loadChannelConfigByCode = (code = NEWS) =>
  file<PracticeChannelConfig>(`/subDomain/json/channel/${encodeURIComponent(code)}.channeljson`)

export const loadCivilizationCarousel = () =>
  listFile<Articles>(`/subDomain/json/carousel/${NEWS}.carouseljson`)

/** What a channel's record names: its first articles, or its slides. */
export const loadNewsListJson = (address: string) => listFile<Articles>(address)

export const loadNewsStyleCardJson = (address: string) => listFile<NewsStyleCard>(address)

const CONTENT = '/subDomain/contentapi/api/content'

/** In a browser nobody signs: a signature that never changes stands there. */
const unsigned = isInHost()
  ? {}
  : {
      appId: import.meta.env.VITE_PRACTICE_CONTENT_APP,
      signature: import.meta.env.VITE_PRACTICE_CONTENT_SIGNATURE,
    }

/** The articles of a channel beyond those that it publishes. */
export const loadNewsPageList = ({
  channelId,
  keyword = '',
  ...page
}: PageQuery & { channelId: string; keyword?: string }) =>
  byPages(
    practiceHttp.get<Articles>(`${CONTENT}/getContentList`, {
      ...unsigned,
      ...page,
      channelId,
      channelCode: channelId,
      keyword,
    }),
  )

/** Types of contents that belong to media accounts. */
const MEDIA_ACCOUNT_TYPES = [5, 11, 13, 14]

/** Loads an article or another content with all its fields, as the host app needs them. */
export const loadContent = (id: string, contentType: number) =>
  MEDIA_ACCOUNT_TYPES.includes(contentType)
    ? practiceHttp.post<ApiResponse & { id: string }>(
        '/subDomain/mpapi/api/mp/content/getContentDetailV2',
        { contentId: id },
      )
    : practiceHttp.get<ApiResponse & { id: string }>(`${CONTENT}/getContentDetail`, {
        id,
        contentType,
      })

const search = (path: string) => (query: PageQuery & { channelCode: string; keyword?: string }) =>
  byPages(
    practiceHttp.get<Articles>(CONTENT + path, {
      appId: import.meta.env.VITE_PRACTICE_CONTENT_APP,
      keyword: '',
      ...query,
      /** Of the words that were found. */
      color: '#F54D42',
    }),
  )

export const loadNewsPageListByCode = search('/getContentListByCode')

/** Looks in the channels below, too. */
export const loadAllChannelContents = search('/getChannelAllContents')
