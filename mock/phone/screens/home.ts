import { accounts } from '../../accounts'
import { miniApps } from '../../miniApps'
import { account } from '../accounts'
import { openAddress } from '../addresses'
import { make } from '../dom'
import { icon, type IconName } from '../icons'
import { apps, edition, onChange } from '../state'
import './home.css'
import { askLogin } from './login'
import { openSearch } from './search'
import { PERSONAL, tabs } from './tabs'

/** Where the host app itself opens an app, if not in a window without any bar. */
const ADDRESSES: Record<string, () => string> = {
  BROADCAST: () =>
    `${edition().subDomain}/h5/broadcast/index.html#/?showNavbar=1&hideTopView=1&showstatusbar=1`,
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

interface Entrance {
  name: string
  sign: IconName
  color: string
  /** Its place among the pages of the news client. */
  page: string
  /** Editions that have a page of their own instead, by their hosts. */
  own?: Record<string, string>
  query?: string
  /** The page has no title bar, as it is meant for a channel. */
  isChannel?: boolean
  /** The page is about a question to the departments: any that has a reply. */
  isOfQuestion?: boolean
}

/** Television and radio, to which only the host app leads. */
const PROGRAMMES: Entrance[] = [
  {
    name: '看电视',
    sign: 'television',
    color: '#3b74b8',
    page: 'television/television',
    own: {
      lurmos: 'app/lurmos/television',
      holven: 'app/holven/television',
      rownel: 'rownel-tv/index',
    },
  },
  {
    name: '听广播',
    sign: 'headphones',
    color: '#3f8f6b',
    page: 'broadcast/index',
    own: {
      lurmos: 'app/lurmos/broadcast',
      holven: 'app/holven/broadcast',
      rownel: 'rownel-gb/index',
    },
  },
  {
    name: '联播',
    sign: 'live',
    color: '#c8506a',
    page: 'lian-bo/index',
    own: { jastel: 'jastel-dianshi/index' },
  },
  { name: '浏览历史', sign: 'clock', color: '#7c6bb0', page: 'history-list/index' },
]

/** Lives and media accounts, likewise. */
const LIVES: Entrance[] = [
  { name: '看直播', sign: 'play', color: '#d6453d', page: 'live/live-channel', isChannel: true },
  {
    name: '直播栏目',
    sign: 'radio',
    color: '#a3763c',
    page: 'live/column-page',
    query: 'id=69',
  },
  { name: '直播管控', sign: 'live', color: '#4a7a8c', page: 'live-broadcast/list/index' },
  {
    name: '媒体号',
    sign: 'chat',
    color: '#3f8f6b',
    page: 'media/media-channel',
    isChannel: true,
    own: { brastel: 'media-account/index' },
  },
  {
    name: '热点',
    sign: 'flame',
    color: '#e07b39',
    page: 'mediaNew/hotspot/index',
    own: { ferrin: 'mediaNew/nrdl-hotspot/index' },
  },
  { name: '热度榜单', sign: 'chart', color: '#b8912f', page: 'mediaNew/hotList/index' },
  {
    name: '关注',
    sign: 'heart',
    color: '#c8506a',
    page: 'mediaNew/moreAttention/index',
    query: 'isTop=true&isClose=true',
  },
  {
    name: '媒体主页',
    sign: 'person',
    color: '#4b63a6',
    page: 'media-account/media-mix-homepage',
    query: `id=${accounts[0]!.mediaId}&type=media`,
  },
]

/** Pages of the public inquiry to which none of its own pages leads. */
const INQUIRY: Entrance[] = [
  { name: '找部门', sign: 'link', color: '#3b74b8', page: 'departments/departments' },
  { name: '答复亮晒', sign: 'chart', color: '#b8912f', page: 'replyStatistics/replyStatistics' },
  { name: '一键报料', sign: 'flame', color: '#e07b39', page: 'provide/provide' },
  { name: '阳光问廉', sign: 'television', color: '#3f8f6b', page: 'yangGuang/index' },
  { name: '建言献策', sign: 'heart', color: '#c8506a', page: 'advice/index' },
  { name: '我来评议', sign: 'ask', color: '#7c6bb0', page: 'discuss/discuss' },
  {
    name: '热聊话题',
    sign: 'chat',
    color: '#4a7a8c',
    page: 'hotTopic/hotTopic',
    query: 'plateCode=share',
  },
  {
    name: '问题评论',
    sign: 'news',
    color: '#4b63a6',
    page: 'commentPages/commentPages',
    isOfQuestion: true,
  },
]

/** Pages of the civilisation practice to which none of its own pages leads. */
const PRACTICE: Entrance[] = [
  { name: '实践消息', sign: 'chat', color: '#7c6bb0', page: 'msg-list' },
  { name: '实践旧首页', sign: 'heart', color: '#a3763c', page: 'home1' },
]

async function askQuestion() {
  const answer = await fetch(`${edition().subDomain}/native/question`)
  return `id=${(await answer.json()).id}`
}

async function enter(entrance: Entrance, app: string) {
  const { page, own = {}, isChannel, isOfQuestion } = entrance
  const query = isOfQuestion ? await askQuestion() : entrance.query
  const ownPage = own[edition().host]
  const hasBar = isChannel && !ownPage
  const given = [query, !hasBar && 'hideTopView=1&showstatusbar=0'].filter(Boolean).join('&')
  const folder = app === 'Dizuzavurere' ? '' : 'pages/'
  const route = `#/${folder}${ownPage ?? page}${given && `?${given}`}`
  void openAddress(`MediaConvergenceVelmor-${app}${route}`)
}

/** Search is a screen of the host app, with the mini-app in it. */
function open(app: string) {
  if (app === 'zorSearch') return openSearch()
  const bare = `MediaConvergenceVelmor-${app}#/?hideTopView=1&showstatusbar=0`
  void openAddress(ADDRESSES[app]?.() ?? bare)
}

function tile(name: string, sign: IconName, color: string, onclick: () => void) {
  const square = icon(sign)
  square.style.background = color
  return make('button', { className: 'tile', onclick }, square, make('span', {}, name))
}

/** What lies below all windows: the host app's own first screen. */
export function home() {
  const name = make('h1')
  const person = make('button', {
    className: 'me',
    onclick: () => {
      askLogin()
    },
  })
  const search = make(
    'button',
    { className: 'search-pill', onclick: openSearch },
    icon('search'),
    '搜索新闻、服务和商品',
  )
  const tiles = Object.entries(miniApps)
    .filter(([app]) => apps.includes(app) && app !== PERSONAL)
    .map(([app, { name, color }]) => tile(name, ICONS[app]!, color, () => open(app)))

  const entrances = (list: Entrance[], app = 'QV_Client') =>
    list.map((one) =>
      tile(one.name, one.sign, one.color, () => {
        enter(one, app)
      }),
    )

  function draw() {
    const user = account()
    name.textContent = edition().name
    person.replaceChildren(
      user?.headimg ? make('img', { src: user.headimg, alt: '' }) : icon('person'),
      user ? user.username || '未命名' : '登录',
    )
  }
  onChange(draw)
  draw()

  const first = make(
    'div',
    { className: 'first' },
    make('header', {}, make('div', {}, name, person), search),
    make('nav', {}, ...tiles),
    make('nav', {}, ...entrances(PROGRAMMES)),
    make('nav', {}, ...entrances(LIVES)),
    make('nav', {}, ...(apps.includes('Inquiry') ? entrances(INQUIRY, 'Inquiry') : [])),
    make('nav', {}, ...(apps.includes('Dizuzavurere') ? entrances(PRACTICE, 'Dizuzavurere') : [])),
  )
  return make('section', { className: 'screen bare home' }, ...tabs(first))
}
