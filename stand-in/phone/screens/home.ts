import { miniApps } from '../../miniApps'
import { account } from '../accounts'
import { openAddress } from '../addresses'
import { make } from '../dom'
import { icon, type IconName } from '../icons'
import { apps, edition, onChange } from '../state'
import { openDesk } from './desk'
import './home.css'
import { askLogin } from './login'
import { openSearch } from './search'

/** Where the host app itself opens an app, if not in a window without any bar. */
const ADDRESSES: Record<string, () => string> = {
  BROADCAST: () =>
    `${edition().subDomain}/h5/broadcast/index.html#/?showNavbar=1&hideTopView=1&showstatusbar=1`,
  GLJF: () => 'MediaConvergenceVelmor-GLJF',
}

const ICONS: Record<string, IconName> = {
  QV_Client: 'news',
  LIVE: 'live',
  Circle: 'circle',
  Inquiry: 'ask',
  Dizuzavurere: 'heart',
  decoration_h5: 'page',
  zorUserCenter: 'person',
  BROADCAST: 'radio',
  GLJF: 'coin',
  zorSearch: 'search',
}

interface Programmes {
  name: string
  sign: IconName
  color: string
  /** Its place among the pages of the news client. */
  page: string
  /** Editions that have a page of their own instead, by their hosts. */
  own?: Record<string, string>
}

/** Television and radio, to which only the host app leads. */
const PROGRAMMES: Programmes[] = [
  {
    ...{ name: '看电视', sign: 'television', color: '#3b74b8', page: 'television/television' },
    own: {
      lurmos: 'app/lurmos/television',
      holven: 'app/holven/television',
      rownel: 'rownel-tv/index',
    },
  },
  {
    ...{ name: '听广播', sign: 'headphones', color: '#3f8f6b', page: 'broadcast/index' },
    own: {
      lurmos: 'app/lurmos/broadcast',
      holven: 'app/holven/broadcast',
      rownel: 'rownel-gb/index',
    },
  },
  {
    ...{ name: '联播', sign: 'live', color: '#c8506a', page: 'lian-bo/index' },
    own: { jastel: 'jastel-dianshi/index' },
  },
  { name: '浏览历史', sign: 'clock', color: '#7c6bb0', page: 'history-list/index' },
]

function openProgrammes({ page, own = {} }: Programmes) {
  const route = `#/pages/${own[edition().host] ?? page}?hideTopView=1&showstatusbar=0`
  void openAddress(`MediaConvergenceVelmor-QV_Client${route}`)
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
  const person = make('button', { className: 'me', onclick: () => void askLogin() })
  const search = make(
    'button',
    { className: 'search-pill', onclick: openSearch },
    icon('search'),
    '搜索新闻、服务和商品',
  )
  const tiles = Object.entries(miniApps)
    .filter(([app]) => apps.includes(app))
    .map(([app, { name, color }]) => tile(name, ICONS[app]!, color, () => open(app)))

  const programmes = PROGRAMMES.map((one) =>
    tile(one.name, one.sign, one.color, () => openProgrammes(one)),
  )

  const settings = tile('设置', 'settings', '#68707c', openDesk)
  settings.classList.add('settings-tile')

  function draw() {
    const user = account()
    name.textContent = edition().name
    person.replaceChildren(
      user ? make('img', { src: user.headimg, alt: '' }) : icon('person'),
      user?.username ?? '登录',
    )
  }
  onChange(draw)
  draw()

  return make(
    'section',
    { className: 'screen bare home' },
    make('header', {}, make('div', {}, name, person), search),
    make('nav', {}, ...tiles, settings),
    make('nav', {}, ...programmes),
  )
}
