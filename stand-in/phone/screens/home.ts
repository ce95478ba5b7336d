import { openAddress } from '../addresses'
import { make } from '../dom'
import { icon, type IconName } from '../icons'
import { account, apps, edition, onChange } from '../state'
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

/** How the mini-apps stand on the home screen, and in which order. Search is a screen of its own. */
const LOOKS: Record<string, [name: string, icon: IconName, color: string]> = {
  QV_Client: ['新闻', 'news', '#d6453d'],
  LIVE: ['直播', 'live', '#e07b39'],
  Circle: ['社区', 'circle', '#3f8f6b'],
  Inquiry: ['问政', 'ask', '#3b74b8'],
  Dizuzavurere: ['文明实践', 'heart', '#c8506a'],
  decoration_h5: ['专题', 'page', '#7c6bb0'],
  zorUserCenter: ['我的', 'person', '#4a7a8c'],
  BROADCAST: ['广播', 'radio', '#a3763c'],
  GLJF: ['积分', 'coin', '#b8912f'],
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
  const tiles = Object.entries(LOOKS)
    .filter(([app]) => apps.includes(app))
    .map(([app, [title, sign, color]]) => {
      const bare = `MediaConvergenceVelmor-${app}#/?hideTopView=1&showstatusbar=0`
      return tile(title, sign, color, () => void openAddress(ADDRESSES[app]?.() ?? bare))
    })

  const settings = tile('设置', 'settings', '#68707c', openDesk)
  settings.classList.add('settings-tile')

  function draw() {
    const user = account()
    name.textContent = edition().name
    person.replaceChildren(
      user ? make('img', { src: user.portrait, alt: '' }) : icon('person'),
      user?.name ?? '登录',
    )
  }
  onChange(draw)
  draw()

  return make(
    'section',
    { className: 'screen bare home' },
    make('header', {}, make('div', {}, name, person), search),
    make('nav', {}, ...tiles, tile('搜索', 'search', '#4b63a6', openSearch), settings),
  )
}
