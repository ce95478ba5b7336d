import { accounts } from '../mock/accounts.ts'
import { contentsOf } from '../mock/server/data/archive.ts'
import { cardsOf } from '../mock/server/data/cards.ts'
import { firstCommentsOn } from '../mock/server/data/comments.ts'
import { idOf, today } from '../mock/server/data/common.ts'
import { feedbackOf } from '../mock/server/data/feedback.ts'
import { questionsOf } from '../mock/server/data/inquiry/vandemir.ts'
import { mediaAccountsOf } from '../mock/server/data/mediaAccounts.ts'
import { mediaContentsOf } from '../mock/server/data/mediaContents.ts'
import { papersOf } from '../mock/server/data/papers.ts'
import { themesOf } from '../mock/server/data/themes.ts'
import { publishedTopic } from '../mock/server/data/topics.ts'
import { playedHere, settings } from '../mock/settings.ts'
import { community } from './routes/Circle.ts'
import { composed } from './routes/decoration_h5.ts'
import { practice } from './routes/Dizuzavurere.ts'
import { inquiry } from './routes/Inquiry.ts'
import { BELOW_CLOCK, siteOf, UNDER_CLOCK, type Route } from './routes/route.ts'
import { tab } from './routes/zorUserCenter.ts'

export type { Route }

const READER = '林晓雨'

const MARKET =
  settings.VITE_O2O_PAGES_VANDEMIR +
  '/statics/cloud-application-o2o-user-h5/pages/customization/vandemir/home/home'

function articles(): Route[] {
  const site = siteOf('medran')
  const first = (channel: string) => contentsOf(site, channel, 1)[0]!.record
  const news = contentsOf(site, 'shizheng', 20).map(({ record }) => record)
  const { id, data } = news.find(({ id }) => firstCommentsOn(site, id).length > 5)!
  const date = data.createtime.slice(0, 10)
  const [comment] = firstCommentsOn(site, id)
  return [
    { path: '/pages/news-detail/index', query: { id, date, contentType: 1 } },
    { path: '/pages/news-detail/picture', query: { id: first('tuji').id } },
    { path: '/pages/news-detail/short-video', query: { id: first('shipin').id, contentType: 4 } },
    { path: '/pages/news-detail/audio', query: { id: first('tingwen').id } },
    { path: '/pages/comment/comment-page', query: { contentId: id } },
    { path: '/pages/comment/comment-reply', query: { obj: JSON.stringify(comment), isComment: 1 } },
  ]
}

function topics(): Route[] {
  const site = siteOf('medran')
  const find = (hasChannels: boolean) => {
    const all = contentsOf(site, 'zhuanti').map(({ record }) => record)
    const { id, data } = all.find(({ data }) => (data.ischild === 1) === hasChannels)!
    return { id, date: data.createtime.slice(0, 10) }
  }
  const large = find(true)
  const folder = large.date.replaceAll('-', '/')
  const topic = publishedTopic(site, folder, large.id, `${large.id}.topicjson`)!
  const [group] = ('channelList' in topic && topic.channelList) || []
  const { id: topicId, name, groupJsonUrl: jsonPath } = group!

  const card = (cardType: number) => {
    const { data } = cardsOf(site).find(({ data }) => data.cardType === cardType)!
    return { name: data.title, id: data.channelId, cardId: data.id, cardType }
  }
  return [
    { path: '/pages/news-detail/topic', query: find(false) },
    { path: '/pages/news-detail/topicWithChannel', query: large },
    { path: '/pages/topic/topicChannelNews', query: { name, topicId, jsonPath } },
    { path: '/pages/news/news', query: card(3) },
    { path: '/pages/flash-news/bloc-rank', query: card(1) },
  ]
}

function papers(): Route[] {
  const { code } = papersOf(siteOf('medran'))[0]!
  const id = `${code}_${today().replaceAll('-', '')}_1_1`
  return [
    { path: '/pages/newspaper/index' },
    { path: '/pages/newspaper/period-detail', query: { code, date: today() } },
    { path: '/pages/newspaper/article-detail', query: { id } },
  ]
}

function questions(): Route[] {
  const { id } = questionsOf(siteOf('vandemir')).find(({ replyStatus }) => replyStatus)!
  const paths = ['focus', 'mine-inquiry', 'publishQa', 'publishNotice']
  return [
    ...paths.map((name) => ({ path: `/pages/vdmr/${name}`, query: UNDER_CLOCK })),
    { path: '/pages/vdmr/questionDetail', query: { id, ...UNDER_CLOCK } },
  ].map((route) => ({ ...route, site: 'vandemir' }))
}

/** Television, radio and the programmes that can be seen again. */
function programmes(): Route[] {
  const rownel: Route[] = [
    { path: '/pages/rownel-gb/index' },
    { path: '/pages/rownel-gb/detail', query: { programId: 101, code: 'rft101' } },
    { path: '/pages/rownel-gb/searchList', query: { programId: 101, code: 'rft101' } },
    { path: '/pages/rownel-tv/index' },
    { path: '/pages/rownel-tv/detail', query: { programId: 601, code: 'rft601' } },
    { path: '/pages/rownel-tv/searchList', query: { programId: 601, code: 'rft601' } },
  ]
  const all: Route[] = [
    ...rownel.map((route) => ({ ...route, site: 'rownel' })),
    { path: '/pages/app/lurmos/broadcast', site: 'lurmos' },
    { path: '/pages/app/lurmos/television', site: 'lurmos' },
    { path: '/pages/app/holven/broadcast', site: 'holven' },
    { path: '/pages/app/holven/television', site: 'holven' },
    { path: '/pages/broadcast/index' },
    { path: '/pages/television/television' },
    { path: '/pages/television/program-live', query: { id: 12 } },
    { path: '/pages/television/program-page', query: { id: 12 } },
    { path: '/pages/television/selected-programs', query: { type: 2, channelId: 1 } },
    { path: '/pages/television/single-program', query: { id: 501 } },
    { path: '/pages/lian-bo/index' },
    { path: '/pages/lian-bo/index', query: { alias: 'mw_live' } },
    { path: '/pages/lian-bo/searchList', query: { alias: 'city_live' } },
    { path: '/pages/jastel-dianshi/index', site: 'jastel' },
    { path: '/pages/jastel-dianshi/searchList', query: { alias: 'city_live' }, site: 'jastel' },
  ]
  return all.map(({ query, ...route }) => ({ ...route, query: { ...query, ...UNDER_CLOCK } }))
}

/** Lives and media accounts, for those who watch and those who publish. */
function lives(): Route[] {
  const [account] = mediaAccountsOf(siteOf('medran'))
  const contents = mediaContentsOf(siteOf('medran'))
  const contentOf = (type: number) => ({
    id: contents.find(({ contentType }) => contentType === type)!.id,
  })
  const paths = [
    'live-broadcast/list/index',
    'live-broadcast/add-live/index',
    'live-broadcast/plug-flow/index',
    'live-broadcast/push-flow-record/index',
  ]
  const all: Route[] = [
    ...['notice-page', 'living-page', 'slow-page'].map((page) => ({ path: `/pages/live/${page}` })),
    { path: '/pages/live/column-page', query: { id: 69 } },
    ...paths.map((path) => ({ path: `/pages/${path}`, site: 'vandemir' })),
    { path: '/pages/media-account/media-mix-homepage', query: { id: account!.id } },
    { path: '/pages/media-account/index', site: 'brastel', within: 'browser' },
    { path: '/pages/media-account/detail', query: { id: account!.id } },
    { path: '/pages/media-account/more' },
    { path: '/pages/media-account/search', query: { sortId: 1 } },
    { path: '/pages/media-account/news-detail', query: contentOf(11), within: 'browser' },
    { path: '/pages/media-account/video-detail', query: contentOf(14), within: 'browser' },
    { path: '/pages/mediaNew/hotspot/index' },
    { path: '/pages/mediaNew/nrdl-hotspot/index' },
    { path: '/pages/mediaNew/moreAttention/index', query: { isTop: 'true' } },
    { path: '/pages/mediaNew/hotList/index' },
    { path: '/pages/mediaNew/hotTheme/index' },
    {
      path: '/pages/mediaNew/hotThemeDetail/index',
      query: { id: themesOf(siteOf('medran'))[0]!.id },
    },
  ]
  return all.map(({ query, ...route }) => ({ ...route, query: { ...query, ...UNDER_CLOCK } }))
}

/** What is the reader's own, and how the app is set up. */
function userCentre(): Route[] {
  const [reader, translator] = accounts
  const { id } = feedbackOf(siteOf('medran'), reader!.id).find(({ replyStatus }) => replyStatus)!
  const ofPaper = ['setting', 'about-us', 'fonSize-setup', 'broadcast-setup']
  const own = [
    'personal-info',
    'bind-phone',
    'modify-password',
    'forgot-password',
    'forgot-password2',
    'collection',
    'attention',
    'comment',
    'comment-reply',
    'history',
    'feedback',
    'feedback-list',
    'message',
    'live-appointment',
  ]
  const all: Route[] = [
    { path: 'index', site: 'brastel' },
    { path: 'fenora', site: 'pvtr-second' },
    { path: 'fenora', site: 'pvtr', within: 'browser' },
    ...ofPaper.map((path) => ({ path, site: 'pvtr' })),
    ...own.map((path) => ({ path })),
    { path: 'feedback-detail', query: { id } },
    {
      path: 'translate-push-detail',
      query: { msgId: idOf('notice/新任务/0') },
      site: 'pvtr',
      user: translator!.name,
    },
    { path: 'live-appointment', query: { ticket: `ticket-${reader!.id}` }, within: 'browser' },
  ]
  return all.map(({ path, query, ...route }) => ({
    ...route,
    path: `/pages/user-center/${path}`,
    query: { ...query, ...UNDER_CLOCK },
  }))
}

function services(): Route[] {
  const order = { orderId: 'A1', returnUrl: 'https://www.velmor.example/paid' }
  const params = JSON.stringify(order)
  return [
    { path: '/pages/service/miniprogram', query: UNDER_CLOCK },
    { path: '/pages/service/service', query: UNDER_CLOCK, site: 'vandemir' },
    { path: '/pages/zeb_home/pay/index', query: { params }, within: 'weChat' },
  ]
}

const inBrowser = (route: Route): Route => ({ within: 'browser', ...route })

/** Every page of each mini-app. */
export const routes: Record<string, () => Route[]> = {
  BROADCAST: () => [
    { path: '/pages/broadcast/pages/index/index', query: { showNavbar: 1, ...BELOW_CLOCK } },
    { path: '/pages/broadcast/pages/programList/index', query: { id: 4, ...BELOW_CLOCK } },
    {
      path: '/pages/broadcast/pages/programDetails/index',
      query: { programId: 101, ...BELOW_CLOCK },
    },
  ],
  Circle: community,
  Dizuzavurere: practice,
  decoration_h5: composed,
  zorUserCenter: tab,
  GLJF: () => [
    { path: '/pages/integral/my' },
    { path: '/pages/integral/detail' },
    { path: '/pages/integral/chart' },
  ],
  Inquiry: inquiry,
  LIVE: () => [
    // What lies and stands, before, during and after, in all looks.
    ...[4043, 4001, 4003, 4005, 4006, 4007, 4008, 4009, 4013, 4014, 4016].map((liveId) => ({
      path: '/',
      query: { liveId, ...UNDER_CLOCK },
    })),
    { path: '/pages/report/report', query: { liveId: 4043, ...UNDER_CLOCK } },
    { path: '/pages/myRedpacket/myRedpacket', query: { liveId: 4043, inner: 1, ...UNDER_CLOCK } },
  ],
  QV_Client: () => [
    ...[
      { path: '/pages/index/index', site: 'vandemir' },
      { path: '/pages/home/index' },
      { path: '/pages/search/search' },
      { path: '/pages/video/index', site: 'brastel' },
      ...articles(),
      ...topics(),
      ...papers(),
      { path: '/pages/login/login' },
      { path: '/pages/web/web', query: { url: MARKET } },
    ].map(inBrowser),
    { path: '/pages/login/wxLogin', within: 'weChat' },
    { path: '/pages/newspaper/foot', query: UNDER_CLOCK },
    { path: '/pages/newspaper/channel', site: 'iskard' },
    { path: '/pages/app/video-channel', site: 'pelsor' },
    { path: '/pages/app/pelsor/lumo-video', site: 'pelsor', query: UNDER_CLOCK },
    { path: '/pages/app/pelsor/civox/index', site: 'pelsor', query: UNDER_CLOCK },
    { path: '/pages/channel/video3_4', site: 'pvtr', query: UNDER_CLOCK },
    ...questions(),
    ...programmes(),
    ...lives(),
    ...userCentre(),
    ...services(),
    { path: '/pages/media/media-channel' },
    { path: '/pages/live/live-channel' },
  ],
  zorSearch: () =>
    [0, 1, 2, 3, 4, 5].map((pageType) => ({
      path: '/pages/index/index',
      query: { pageType, keywords: pageType > 1 ? '茶' : '', ...BELOW_CLOCK },
      isPart: pageType < 3, // the others are whole lists
    })),
}

/** Where the stand-ins at a port show a page. */
export function addressOf(app: string, route: Route, port: number) {
  const { path, query = {}, site = 'medran', within = 'phone', user = READER } = route
  const pairs = Object.entries(query).map(([name, value]) => `${name}=${encodeURIComponent(value)}`)
  const place = playedHere(`#${path}?${pairs.join('&')}`, port)
  if (within !== 'phone') return `http://${site}.localhost:${port}/h5/${app}/index.html${place}`
  const link = encodeURIComponent(`MediaConvergenceVelmor-${app}${place}`)
  return `http://localhost:${port}/?site=${site}&user=${encodeURIComponent(user)}&open=${link}`
}
