import { accounts } from '../../accounts'
import { miniApps } from '../../miniApps'
import { getAccount } from '../accounts'
import { createElement } from '../dom'
import { createIcon, type IconName } from '../icons'
import { openLink } from '../links'
import { apps, getEdition, onStateChange } from '../state'
import './home.css'
import { openLogin } from './login'
import { openSearch } from './search'
import { createTabs, PERSONAL_TAB } from './tabs'

/** Links that open mini-apps from their tiles, where they differ from the default link in `openMiniApp`. */
const START_LINKS: Record<string, () => string> = {
  BROADCAST: () =>
    `${getEdition().serverUrl}/h5/broadcast/index.html#/?showNavbar=1&hideTopView=1&showstatusbar=1`,
  GLJF: () => 'MediaConvergenceVelmor-GLJF',
  decoration_h5: () => 'MediaConvergenceVelmor-decoration_h5#/?code=all',
}

const ICONS: Record<string, IconName> = {
  QV_Client: 'news',
  LIVE: 'live',
  Circle: 'circle',
  Inquiry: 'ask',
  Dizuzavurere: 'heart',
  decoration_h5: 'page',
  BROADCAST: 'radio',
  GLJF: 'coin',
  zorSearch: 'search',
}

/** A tile on the home screen that opens a page of a mini-app. */
interface PageTile {
  name: string
  icon: IconName
  color: string
  /** Route of the page, without `pages/`. */
  page: string
  /** Routes that replace `page` in some editions, by subdomain of the edition. */
  editionPages?: Record<string, string>
  query?: string
  /**
   * Whether the page is made for a channel of the host app. Such a page has no title bar, so the host adds
   * one.
   */
  isChannel?: boolean
  /** Whether the page needs the id of a question. The tile uses any question that has a reply. */
  needsQuestion?: boolean
}

/** Pages for television and radio in `QV_Client`. */
const BROADCASTING_TILES: PageTile[] = [
  {
    name: '看电视',
    icon: 'television',
    color: '#3b74b8',
    page: 'television/television',
    editionPages: {
      lurmos: 'app/lurmos/television',
      holven: 'app/holven/television',
      rownel: 'rownel-tv/index',
    },
  },
  {
    name: '听广播',
    icon: 'headphones',
    color: '#3f8f6b',
    page: 'broadcast/index',
    editionPages: {
      lurmos: 'app/lurmos/broadcast',
      holven: 'app/holven/broadcast',
      rownel: 'rownel-gb/index',
    },
  },
  {
    name: '联播',
    icon: 'live',
    color: '#c8506a',
    page: 'lian-bo/index',
    editionPages: { jastel: 'jastel-dianshi/index' },
  },
  { name: '浏览历史', icon: 'clock', color: '#7c6bb0', page: 'history-list/index' },
]

/** Pages for live streams and media accounts in `QV_Client`. */
const LIVE_AND_MEDIA_TILES: PageTile[] = [
  { name: '看直播', icon: 'play', color: '#d6453d', page: 'live/live-channel', isChannel: true },
  {
    name: '直播栏目',
    icon: 'radio',
    color: '#a3763c',
    page: 'live/column-page',
    query: 'id=69',
  },
  { name: '直播管控', icon: 'live', color: '#4a7a8c', page: 'live-broadcast/list/index' },
  {
    name: '媒体号',
    icon: 'chat',
    color: '#3f8f6b',
    page: 'media/media-channel',
    isChannel: true,
    editionPages: { brastel: 'media-account/index' },
  },
  {
    name: '热点',
    icon: 'flame',
    color: '#e07b39',
    page: 'mediaNew/hotspot/index',
    editionPages: { ferrin: 'mediaNew/nrdl-hotspot/index' },
  },
  { name: '热度榜单', icon: 'chart', color: '#b8912f', page: 'mediaNew/hotList/index' },
  {
    name: '关注',
    icon: 'heart',
    color: '#c8506a',
    page: 'mediaNew/moreAttention/index',
    query: 'isTop=true&isClose=true',
  },
  {
    name: '媒体主页',
    icon: 'person',
    color: '#4b63a6',
    page: 'media-account/media-mix-homepage',
    query: `id=${accounts[0]!.mediaId}&type=media`,
  },
]

/** Pages of `Inquiry` that users can't open from its other pages. */
const INQUIRY_TILES: PageTile[] = [
  { name: '找部门', icon: 'link', color: '#3b74b8', page: 'departments/departments' },
  { name: '答复亮晒', icon: 'chart', color: '#b8912f', page: 'replyStatistics/replyStatistics' },
  { name: '一键报料', icon: 'flame', color: '#e07b39', page: 'provide/provide' },
  { name: '阳光问廉', icon: 'television', color: '#3f8f6b', page: 'yangGuang/index' },
  { name: '建言献策', icon: 'heart', color: '#c8506a', page: 'advice/index' },
  { name: '我来评议', icon: 'ask', color: '#7c6bb0', page: 'discuss/discuss' },
  {
    name: '热聊话题',
    icon: 'chat',
    color: '#4a7a8c',
    page: 'hotTopic/hotTopic',
    query: 'plateCode=share',
  },
  {
    name: '问题评论',
    icon: 'news',
    color: '#4b63a6',
    page: 'commentPages/commentPages',
    needsQuestion: true,
  },
]

/** Pages of `Dizuzavurere` that users can't reach from its start page. */
const PRACTICE_TILES: PageTile[] = [
  { name: '实践消息', icon: 'chat', color: '#7c6bb0', page: 'msg-list' },
  { name: '实践旧首页', icon: 'heart', color: '#a3763c', page: 'home1' },
]

async function loadQuestionQuery() {
  const response = await fetch(`${getEdition().serverUrl}/native/question`)
  return `id=${(await response.json()).id}`
}

async function openPageTile(tile: PageTile, app: string) {
  const { page, editionPages = {}, isChannel, needsQuestion } = tile
  const pageQuery = needsQuestion ? await loadQuestionQuery() : tile.query
  const editionPage = editionPages[getEdition().subdomain]
  const hasTitleBar = isChannel && !editionPage
  const query = [pageQuery, !hasTitleBar && 'hideTopView=1&showstatusbar=0']
    .filter(Boolean)
    .join('&')
  const folder = app === 'Dizuzavurere' ? '' : 'pages/'
  const route = `#/${folder}${editionPage ?? page}${query && `?${query}`}`
  void openLink(`MediaConvergenceVelmor-${app}${route}`)
}

function openMiniApp(app: string) {
  // The host has a search screen of its own, which contains this mini-app.
  if (app === 'zorSearch') return openSearch()
  const defaultLink = `MediaConvergenceVelmor-${app}#/?hideTopView=1&showstatusbar=0`
  void openLink(START_LINKS[app]?.() ?? defaultLink)
}

function createTile(name: string, iconName: IconName, color: string, onclick: () => void) {
  const icon = createIcon(iconName)
  icon.style.background = color
  return createElement(
    'button',
    { className: 'tile', onclick },
    icon,
    createElement('span', {}, name),
  )
}

const createPageTiles = (tiles: PageTile[], app = 'QV_Client') =>
  tiles.map((tile) =>
    createTile(tile.name, tile.icon, tile.color, () => {
      void openPageTile(tile, app)
    }),
  )

/**
 * Creates the home screen of the host app. Its first tab has tiles for the mini-apps and for some of their
 * pages.
 */
export function createHomeScreen() {
  const title = createElement('h1')
  const accountButton = createElement('button', {
    className: 'account-button',
    onclick: () => {
      void openLogin()
    },
  })
  const searchButton = createElement(
    'button',
    { className: 'search-pill', onclick: openSearch },
    createIcon('search'),
    '搜索新闻、服务和商品',
  )
  const miniAppTiles = Object.entries(miniApps)
    .filter(([app]) => apps.includes(app) && app !== PERSONAL_TAB)
    .map(([app, { name, color }]) => createTile(name, ICONS[app]!, color, () => openMiniApp(app)))
  const inquiryTiles = apps.includes('Inquiry') ? createPageTiles(INQUIRY_TILES, 'Inquiry') : []
  const practiceTiles = apps.includes('Dizuzavurere')
    ? createPageTiles(PRACTICE_TILES, 'Dizuzavurere')
    : []

  function update() {
    const account = getAccount()
    title.textContent = getEdition().name
    accountButton.replaceChildren(
      account?.headimg
        ? createElement('img', { src: account.headimg, alt: '' })
        : createIcon('person'),
      account ? account.username || '未命名' : '登录',
    )
  }
  onStateChange(update)
  update()

  const firstTab = createElement(
    'div',
    { className: 'first' },
    createElement('header', {}, createElement('div', {}, title, accountButton), searchButton),
    createElement('nav', {}, ...miniAppTiles),
    createElement('nav', {}, ...createPageTiles(BROADCASTING_TILES)),
    createElement('nav', {}, ...createPageTiles(LIVE_AND_MEDIA_TILES)),
    createElement('nav', {}, ...inquiryTiles),
    createElement('nav', {}, ...practiceTiles),
  )
  return createElement('section', { className: 'screen bare home' }, ...createTabs(firstTab))
}
