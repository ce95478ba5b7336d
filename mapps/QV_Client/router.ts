import { nextTick } from 'vue'
import { leavePages } from 'kit/frame/windows'
import { isInHost, isMiniProgram, isWeChat } from 'kit/host/env'
import { miniAppUrl } from 'kit/host/links'
import { openOutsideApp } from 'kit/host/openOutsideApp'
import { toPlainText } from 'kit/html/markup'
import { navigateTo } from 'kit/pages'
import { toast } from 'kit/ui/toast'
import type { NewsRecord } from '#api/news'
import { ContentType } from '#content'
import { qv } from '#host'
import { EnvType, useGlobalStore } from '#stores/global'
import { usePageStore } from '#stores/page'
import { addReadHistory } from '#utils/reader'
import { formatDate } from '#utils/times'

const ALIASES = {
  login: '/pages/login/login',
  wxLogin: '/pages/login/wxLogin',
  home: '/pages/home/index',
  service: '/pages/service/service',
  mediaAccount: '/pages/media-account/index',
  mediaAccountMore: '/pages/media-account/more',
  mediaAccountDetail: '/pages/media-account/detail',
  my: '/pages/user-center/index',
  newsDetail: '/pages/news-detail/index',
  newspaper: '/pages/newspaper/index',
  video: '/pages/video/index',
  phoneDetail: '/pages/news-detail/picture',
  topicDetail: '/pages/news-detail/topic',
  topicWithChannel: '/pages/news-detail/topicWithChannel',
  news: '/pages/news/news',
  shortVideo: '/pages/news-detail/short-video',
  newspaperPeriod: '/pages/newspaper/period-detail',
  newspaperArticle: '/pages/newspaper/article-detail',
  web: '/pages/web/web',
  collection: '/pages/user-center/collection',
  comment: '/pages/user-center/comment',
  feedback: '/pages/user-center/feedback',
  mediaNewsDetail: '/pages/media-account/news-detail',
  mediaVideoDetail: '/pages/media-account/video-detail',
  audioDetail: '/pages/news-detail/audio',
  focus: '/pages/vdmr/focus',
  life: '/pages/vdmr/life',
}

type Alias = keyof typeof ALIASES
type Route = `/${string}`

interface PushOptions {
  /** Values travel as they are: whoever passes free text or an address encodes it. */
  query?: Record<string, string | number | undefined>
  /** Off to leave the page on wide windows too, where the second column shows the route otherwise. */
  sub?: boolean
}

function routeOf(to: Alias | Route, query: PushOptions['query'] = {}) {
  const route = ALIASES[to as Alias] ?? to
  const pairs = Object.entries(query).map(([key, value = '']) => `${key}=${value}`)
  return pairs.length ? `${route}?${pairs.join('&')}` : route
}

/** Opens a route of the app, by its alias or path. */
async function push(to: Alias | Route, { query, sub = true }: PushOptions = {}) {
  const { isTablet, inFrame } = useGlobalStore().globalInfo
  const { setSubFrameUrl } = usePageStore()
  const route = routeOf(to, query)
  setSubFrameUrl('')
  if (!sub || !isTablet || inFrame) return navigateTo(route)
  await nextTick() // the column is emptied first, or it would not load the same route again
  setSubFrameUrl(route)
}

/** Shows the reader a login. */
function skipLogin() {
  if (isInHost()) return qv.getUserInfo({ goLogin: true })
  // Not in the second column: it has no page to go back to, and this one would not hear of the login.
  push(isWeChat() && isMiniProgram() ? 'wxLogin' : 'login', { sub: false })
}

const openVideo = ({ id, contentType }: NewsRecord) =>
  push('shortVideo', { query: { id, contentType } })

const openAudio = ({ data }: NewsRecord) => push('audioDetail', { query: { id: data.id } })

/** The page of each kind of content. What isn't listed has none outside the host. */
const PAGES: Partial<Record<number, (record: NewsRecord) => void>> = {
  [ContentType.VIDEO]: openVideo,
  [ContentType.SUBSCRIBE_TAKE_HAND]: openVideo,
  [ContentType.AUDIO]: openAudio,
  [ContentType.SUBSCRIBE_AUDIO]: openAudio,
  [ContentType.IMAGE]: ({ id }) => push('phoneDetail', { query: { id } }),
  // Without a date, the published file with the title and the channels can't be found.
  [ContentType.TOPIC]: ({ id, data }) =>
    push(data.ischild === 1 && data.createtime ? 'topicWithChannel' : 'topicDetail', {
      query: {
        id,
        date: formatDate(data.createtime || new Date()),
        ...(!data.createtime &&
          data.title && { title: encodeURIComponent(toPlainText(data.title)) }),
      },
    }),
  [ContentType.ARTICLE]: ({ contentType, data }) =>
    push('newsDetail', { query: { id: data.id, date: formatDate(data.createtime), contentType } }),
  [ContentType.SUBSCRIBE_ARTICLE]: ({ data }) =>
    push('mediaNewsDetail', { query: { id: data.id } }),
  [ContentType.SUBSCRIBE_VIDEO]: ({ data }) => push('mediaVideoDetail', { query: { id: data.id } }),
}

/** Kinds of content that may be no more than a link, each with where that stands. */
const LINKS: Partial<Record<number, 'url' | 'otherUrl'>> = {
  [ContentType.TOPIC]: 'otherUrl',
  [ContentType.ARTICLE]: 'url',
  [ContentType.SUBSCRIBE_ARTICLE]: 'url',
}

function skipInnerNewsDetailPage(record: NewsRecord) {
  const { contentType, data } = record
  const link = LINKS[contentType]
  const open = PAGES[contentType]
  if (!link && !open) return toast('请在客户端内查看')
  if (useGlobalStore().globalInfo.env !== EnvType.CLIENT) addReadHistory(record)
  if (link && data.linkType === 1) openOutsideApp(data[link])
  else open?.(record)
}

const skipClientNewsDetailPage = (record: NewsRecord) => qv.openNewsDetail({ data: record })

/** How every page moves on to another. */
export const router = {
  push,
  /** Goes back, by one page or more. */
  back: (delta = 1) => leavePages(delta),
  openLink: openOutsideApp,
  skipLogin,

  /** Opens a route on this page, or in a new window of the host. */
  navigateTo(route: string, newWindow = false, showStatusBar = false) {
    if (!newWindow) {
      navigateTo(route)
      return
    }
    const flags = { hideTopView: 1, showstatusbar: showStatusBar ? 1 : 0 }
    qv.openWindow({ url: miniAppUrl('QV_Client', route, {}, flags) })
  },

  /** Opens an item of a list: the host has pages of its own for them. */
  goNewsDetail: (record: NewsRecord) =>
    isInHost() ? skipClientNewsDetailPage(record) : skipInnerNewsDetailPage(record),
  skipClientNewsDetailPage,
  skipInnerNewsDetailPage,

  /** Lists what a style card shows the first items of. */
  skipStyleCardMorePage: ({ data }: NewsRecord) =>
    push('news', {
      query: {
        name: encodeURIComponent(data.title ?? ''),
        id: data.channelId,
        cardId: data.id,
        cardType: data.cardType,
      },
    }),
  skipSubscribeMorePage: () => push('mediaAccountMore'),
  skipSubscribeDetailPage: (id: string) => push('mediaAccountDetail', { query: { id } }),
  skipNewspaperPeriod: (code: string, date: string) =>
    push('newspaperPeriod', { query: { code, date } }),
  skipNewspaperArticleDetail: (id: string) => push('newspaperArticle', { query: { id } }),
}
