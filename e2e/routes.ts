/*
 * Lists the pages to open for each mini-app and turns an entry of such a list into a URL. The
 * functions above `routes` look up ids in the mock data, so that a page is opened for a record
 * that exists there. `routes` combines them with fixed entries and with the lists from the
 * `routes` folder. `mockUrlOf` then fills in the defaults for site, user and place, and encodes
 * the parameters, which is why queries hold plain values until then.
 */
import { accounts } from '../mock/accounts.ts'
import { contentsOfChannel } from '../mock/server/data/channelContents.ts'
import { cardsOf } from '../mock/server/data/cards.ts'
import { topLevelCommentsOn } from '../mock/server/data/comments.ts'
import { hashId, today } from '../mock/server/data/common.ts'
import { feedbackOf } from '../mock/server/data/feedback.ts'
import { questionsOf } from '../mock/server/data/inquiry/vandemir.ts'
import { mediaAccountsOf } from '../mock/server/data/mediaAccounts.ts'
import { mediaContentsOf } from '../mock/server/data/mediaContents.ts'
import { newspapersOf } from '../mock/server/data/newspapers.ts'
import { themesOf } from '../mock/server/data/themes.ts'
import { publishedTopic } from '../mock/server/data/topics.ts'
import { toLocalUrls, settings } from '../mock/settings.ts'
import { communityRoutes } from './routes/Circle.ts'
import { composedPageRoutes } from './routes/decoration_h5.ts'
import { practiceRoutes } from './routes/Dizuzavurere.ts'
import { inquiryRoutes } from './routes/Inquiry.ts'
import { BELOW_STATUS_BAR, editionOf, BEHIND_STATUS_BAR, type Route } from './routes/route.ts'
import { personalTabRoutes } from './routes/zorUserCenter.ts'

export type { Route }

/**
 * Must be the name of the first account, because `userCentreRoutes` picks feedback of that account
 * for a route that names no user.
 */
const DEFAULT_USER = '林晓雨'

const MARKET_URL =
  settings.VITE_O2O_PAGES_VANDEMIR +
  '/statics/cloud-application-o2o-user-h5/pages/customization/vandemir/home/home'

function articleRoutes(): Route[] {
  const edition = editionOf('medran')
  // Takes the record of the channel's first entry. An empty channel throws a TypeError here, since
  // the `!` has no effect at run time.
  const firstRecordOf = (channel: string) => contentsOfChannel(edition, channel, 1)[0]!.record
  const news = contentsOfChannel(edition, 'shizheng', 20).map(({ record }) => record)
  // The article needs at least six top-level comments, as five do not pass the test. If none of
  // the candidates has that many, the destructuring throws.
  const { id, data } = news.find(({ id }) => topLevelCommentsOn(edition, id).length > 5)!
  // Keeps the first ten characters, the YYYY-MM-DD part, and drops what follows.
  const date = data.createtime.slice(0, 10)
  // Exists for certain, because the article was chosen for its number of comments.
  const [comment] = topLevelCommentsOn(edition, id)
  return [
    { path: '/pages/news-detail/index', query: { id, date, contentType: 1 } },
    { path: '/pages/news-detail/picture', query: { id: firstRecordOf('tuji').id } },
    {
      path: '/pages/news-detail/short-video',
      query: { id: firstRecordOf('shipin').id, contentType: 4 },
    },
    { path: '/pages/news-detail/audio', query: { id: firstRecordOf('tingwen').id } },
    { path: '/pages/comment/comment-page', query: { contentId: id } },
    { path: '/pages/comment/comment-reply', query: { obj: JSON.stringify(comment), isComment: 1 } },
  ]
}

function topicRoutes(): Route[] {
  const edition = editionOf('medran')
  // Returns the first topic whose `ischild` is 1 if `hasChannels` is true. Otherwise it returns
  // the first one with any other value, including a missing one. The result has just `id` and
  // `date`, so it can serve as a query as it is.
  const findTopic = (hasChannels: boolean) => {
    const records = contentsOfChannel(edition, 'zhuanti').map(({ record }) => record)
    const { id, data } = records.find(({ data }) => (data.ischild === 1) === hasChannels)!
    return { id, date: data.createtime.slice(0, 10) }
  }
  const topicWithChannels = findTopic(true)
  // The topic is looked up by a folder with slashes, so YYYY-MM-DD becomes YYYY/MM/DD. The page
  // itself gets the date with hyphens.
  const folder = topicWithChannels.date.replaceAll('-', '/')
  const topic = publishedTopic(
    edition,
    folder,
    topicWithChannels.id,
    `${topicWithChannels.id}.topicjson`,
  )!
  // The `in` check narrows the type to topics with a channel list. The fallback to an empty array
  // only keeps the destructuring valid: without a first group, the next statement throws.
  const [group] = ('channelList' in topic && topic.channelList) || []
  // Renames the group's fields to the parameter names in the query below. `topicId` is therefore
  // the id of the group and not that of the topic.
  const { id: topicId, name, groupJsonUrl: jsonPath } = group!

  // Builds the query from the first card of the given type. `id` is the card's channel, while the
  // card's own id goes into `cardId`.
  const cardQuery = (cardType: number) => {
    const { data } = cardsOf(edition).find(({ data }) => data.cardType === cardType)!
    return { name: data.title, id: data.channelId, cardId: data.id, cardType }
  }
  return [
    { path: '/pages/news-detail/topic', query: findTopic(false) },
    { path: '/pages/news-detail/topicWithChannel', query: topicWithChannels },
    { path: '/pages/topic/topicChannelNews', query: { name, topicId, jsonPath } },
    { path: '/pages/news/news', query: cardQuery(3) },
    { path: '/pages/flash-news/bloc-rank', query: cardQuery(1) },
  ]
}

function newspaperRoutes(): Route[] {
  const { code } = newspapersOf(editionOf('medran'))[0]!
  // Joins the newspaper's code, the date without hyphens and two fixed numbers. A code of `ab`
  // gives `ab_YYYYMMDD_1_1`.
  const id = `${code}_${today().replaceAll('-', '')}_1_1`
  return [
    { path: '/pages/newspaper/index' },
    { path: '/pages/newspaper/period-detail', query: { code, date: today() } },
    { path: '/pages/newspaper/article-detail', query: { id } },
  ]
}

function questionRoutes(): Route[] {
  // Picks a question with a truthy `replyStatus`, so that the detail page has a reply to show. The
  // id comes from the same edition that the last `map` sets as the site of all these routes.
  const { id } = questionsOf(editionOf('vandemir')).find(({ replyStatus }) => replyStatus)!
  const paths = ['focus', 'mine-inquiry', 'publishQa', 'publishNotice']
  return [
    ...paths.map((name) => ({ path: `/pages/vdmr/${name}`, query: BEHIND_STATUS_BAR })),
    { path: '/pages/vdmr/questionDetail', query: { id, ...BEHIND_STATUS_BAR } },
  ].map((route) => ({ ...route, site: 'vandemir' }))
}

/** Returns the routes of television, radio and recorded programmes. */
function broadcastRoutes(): Route[] {
  // These entries have no site yet; it is added where they are spread into `allRoutes`. In each
  // query `code` repeats the number of `programId`, as in 101 and `rft101`, so change both
  // together.
  const rownelRoutes: Route[] = [
    { path: '/pages/rownel-gb/index' },
    { path: '/pages/rownel-gb/detail', query: { programId: 101, code: 'rft101' } },
    { path: '/pages/rownel-gb/searchList', query: { programId: 101, code: 'rft101' } },
    { path: '/pages/rownel-tv/index' },
    { path: '/pages/rownel-tv/detail', query: { programId: 601, code: 'rft601' } },
    { path: '/pages/rownel-tv/searchList', query: { programId: 601, code: 'rft601' } },
  ]
  // Entries without a site open in `medran`, the default of `mockUrlOf`.
  const allRoutes: Route[] = [
    ...rownelRoutes.map((route) => ({ ...route, site: 'rownel' })),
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
  // Adds the title bar parameters to every route. They are spread last and so win over parameters
  // of the same name. A route without a query ends up with just these two, because spreading
  // `undefined` adds nothing.
  return allRoutes.map(({ query, ...route }) => ({
    ...route,
    query: { ...query, ...BEHIND_STATUS_BAR },
  }))
}

/** Returns the routes of live streams and media accounts, for viewers and for publishers. */
function liveRoutes(): Route[] {
  const [account] = mediaAccountsOf(editionOf('medran'))
  const contents = mediaContentsOf(editionOf('medran'))
  // Finds the first content of a type and throws if there is none. The pages below need one
  // content of type 11 and one of type 14.
  const contentQuery = (type: number) => ({
    id: contents.find(({ contentType }) => contentType === type)!.id,
  })
  const publisherPaths = [
    'live-broadcast/list/index',
    'live-broadcast/add-live/index',
    'live-broadcast/plug-flow/index',
    'live-broadcast/push-flow-record/index',
  ]
  // The account, content and theme ids come from `medran`, so routes that use them must not name
  // another site.
  const allRoutes: Route[] = [
    ...['notice-page', 'living-page', 'slow-page'].map((page) => ({ path: `/pages/live/${page}` })),
    { path: '/pages/live/column-page', query: { id: 69 } },
    ...publisherPaths.map((path) => ({ path: `/pages/${path}`, site: 'vandemir' })),
    { path: '/pages/media-account/media-mix-homepage', query: { id: account!.id } },
    { path: '/pages/media-account/index', site: 'brastel', within: 'browser' },
    { path: '/pages/media-account/detail', query: { id: account!.id } },
    { path: '/pages/media-account/more' },
    { path: '/pages/media-account/search', query: { sortId: 1 } },
    { path: '/pages/media-account/news-detail', query: contentQuery(11), within: 'browser' },
    { path: '/pages/media-account/video-detail', query: contentQuery(14), within: 'browser' },
    { path: '/pages/mediaNew/hotspot/index' },
    { path: '/pages/mediaNew/nrdl-hotspot/index' },
    { path: '/pages/mediaNew/moreAttention/index', query: { isTop: 'true' } },
    { path: '/pages/mediaNew/hotList/index' },
    { path: '/pages/mediaNew/hotTheme/index' },
    {
      path: '/pages/mediaNew/hotThemeDetail/index',
      query: { id: themesOf(editionOf('medran'))[0]!.id },
    },
  ]
  return allRoutes.map(({ query, ...route }) => ({
    ...route,
    query: { ...query, ...BEHIND_STATUS_BAR },
  }))
}

/** Returns the routes of the settings and of the user's own data. */
function userCentreRoutes(): Route[] {
  // The order of the accounts matters. The first is the default user and owns the feedback below,
  // and the second is the user for whom the translation page is opened.
  const [user, translator] = accounts
  const { id } = feedbackOf(editionOf('medran'), user!.id).find(({ replyStatus }) => replyStatus)!
  const settingsPaths = ['setting', 'about-us', 'fonSize-setup', 'broadcast-setup']
  const personalPaths = [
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
  // Paths are relative to `/pages/user-center/`, which is added at the end: `index` becomes
  // `/pages/user-center/index`. The page `fenora` is listed once for the phone and once for a
  // browser, each with a different site.
  const allRoutes: Route[] = [
    { path: 'index', site: 'brastel' },
    { path: 'fenora', site: 'pvtr-second' },
    { path: 'fenora', site: 'pvtr', within: 'browser' },
    ...settingsPaths.map((path) => ({ path, site: 'pvtr' })),
    ...personalPaths.map((path) => ({ path })),
    { path: 'feedback-detail', query: { id } },
    {
      path: 'translate-push-detail',
      query: { msgId: hashId('notice/新任务/0') },
      site: 'pvtr',
      user: translator!.name,
    },
    { path: 'live-appointment', query: { ticket: `ticket-${user!.id}` }, within: 'browser' },
  ]
  // `path` and `query` are taken out and rebuilt, while `site`, `user` and `within` pass through
  // unchanged.
  return allRoutes.map(({ path, query, ...route }) => ({
    ...route,
    path: `/pages/user-center/${path}`,
    query: { ...query, ...BEHIND_STATUS_BAR },
  }))
}

function serviceRoutes(): Route[] {
  const order = { orderId: 'A1', returnUrl: 'https://www.velmor.example/paid' }
  // The page gets the whole order as JSON in a single parameter. Its quotes, colons and slashes
  // are escaped later by `mockUrlOf`, so it must not be encoded here.
  const params = JSON.stringify(order)
  return [
    { path: '/pages/service/miniprogram', query: BEHIND_STATUS_BAR },
    { path: '/pages/service/service', query: BEHIND_STATUS_BAR, site: 'vandemir' },
    { path: '/pages/zeb_home/pay/index', query: { params }, within: 'weChat' },
  ]
}

/**
 * The default comes before the spread, so a route that sets `within` itself keeps its value.
 */
const inBrowserByDefault = (route: Route): Route => ({ within: 'browser', ...route })

/** For each mini-app, a function that returns the routes of most of its pages. */
export const routes: Record<string, () => Route[]> = {
  // The entries are functions, so their lookups in the mock data run when a mini-app's routes are
  // requested and not when this module is loaded.
  BROADCAST: () => [
    { path: '/pages/broadcast/pages/index/index', query: { showNavbar: 1, ...BELOW_STATUS_BAR } },
    { path: '/pages/broadcast/pages/programList/index', query: { id: 4, ...BELOW_STATUS_BAR } },
    {
      path: '/pages/broadcast/pages/programDetails/index',
      query: { programId: 101, ...BELOW_STATUS_BAR },
    },
  ],
  Circle: communityRoutes,
  Dizuzavurere: practiceRoutes,
  decoration_h5: composedPageRoutes,
  zorUserCenter: personalTabRoutes,
  GLJF: () => [
    { path: '/pages/integral/my' },
    { path: '/pages/integral/detail' },
    { path: '/pages/integral/chart' },
  ],
  Inquiry: inquiryRoutes,
  // The ids in the list all open the same path and differ only in `liveId`. The two pages after
  // them reuse room 4043.
  LIVE: () => [
    // Landscape and portrait rooms before, during and after the live stream, in all themes.
    ...[4043, 4001, 4003, 4005, 4006, 4007, 4008, 4009, 4013, 4014, 4016].map((liveId) => ({
      path: '/',
      query: { liveId, ...BEHIND_STATUS_BAR },
    })),
    { path: '/pages/report/report', query: { liveId: 4043, ...BEHIND_STATUS_BAR } },
    {
      path: '/pages/myRedpacket/myRedpacket',
      query: { liveId: 4043, inner: 1, ...BEHIND_STATUS_BAR },
    },
  ],
  // Only the routes in the inner array open in a browser by default. Those after it open in the
  // phone unless they say otherwise, so the place where a new route is added decides how it is
  // opened.
  QV_Client: () => [
    ...[
      { path: '/pages/index/index', site: 'vandemir' },
      { path: '/pages/home/index' },
      { path: '/pages/search/search' },
      { path: '/pages/video/index', site: 'brastel' },
      ...articleRoutes(),
      ...topicRoutes(),
      ...newspaperRoutes(),
      { path: '/pages/login/login' },
      { path: '/pages/web/web', query: { url: MARKET_URL } },
    ].map(inBrowserByDefault),
    { path: '/pages/login/wxLogin', within: 'weChat' },
    { path: '/pages/newspaper/foot', query: BEHIND_STATUS_BAR },
    { path: '/pages/newspaper/channel', site: 'iskard' },
    { path: '/pages/app/video-channel', site: 'pelsor' },
    { path: '/pages/app/pelsor/lumo-video', site: 'pelsor', query: BEHIND_STATUS_BAR },
    { path: '/pages/app/pelsor/civox/index', site: 'pelsor', query: BEHIND_STATUS_BAR },
    { path: '/pages/channel/video3_4', site: 'pvtr', query: BEHIND_STATUS_BAR },
    ...questionRoutes(),
    ...broadcastRoutes(),
    ...liveRoutes(),
    ...userCentreRoutes(),
    ...serviceRoutes(),
    { path: '/pages/media/media-channel' },
    { path: '/pages/live/live-channel' },
  ],
  // Types 0 and 1 get empty keywords and types 2 to 5 get a search word. Type 2 therefore has a
  // word but still counts as a part, so an empty result is acceptable for types 0 to 2 only.
  zorSearch: () =>
    [0, 1, 2, 3, 4, 5].map((pageType) => ({
      path: '/pages/index/index',
      query: { pageType, keywords: pageType > 1 ? '茶' : '', ...BELOW_STATUS_BAR },
      isPart: pageType < 3, // the other types show complete lists
    })),
}

/** Returns the URL that opens a route in the mock phone or in a browser. The mocks run on `port`. */
export function mockUrlOf(app: string, route: Route, port: number) {
  // All defaults of a route are applied here, so the lists can leave out whatever is usual.
  const { path, query = {}, site = 'medran', within = 'phone', user = DEFAULT_USER } = route
  // Values are encoded one by one, so that a `&` or `#` inside a value, such as a nested URL, does
  // not end the parameter. Names are used as they are.
  const parameters = Object.entries(query).map(
    ([name, value]) => `${name}=${encodeURIComponent(value)}`,
  )
  const hash = toLocalUrls(`#${path}?${parameters.join('&')}`, port)
  // Outside the phone, the site becomes the subdomain and the page is opened directly. This URL
  // has no place for a user, so `user` matters only in the phone.
  if (within !== 'phone') return `http://${site}.localhost:${port}/h5/${app}/index.html${hash}`
  // The whole link is encoded again because it becomes the value of `open`. A query of `id=69`
  // turns into `id%3D69`, and the phone's own URL keeps just its three parameters.
  const link = encodeURIComponent(`MediaConvergenceVelmor-${app}${hash}`)
  return `http://localhost:${port}/?site=${site}&user=${encodeURIComponent(user)}&open=${link}`
}
