import { askLogin } from './screens/login'
import { openMediaAccount } from './screens/mediaAccount'
import { openNative } from './screens/native'
import { openPlayer } from './screens/player'
import { PERSONAL, showTab } from './screens/tabs'
import { openWeb } from './screens/web'
import { apps, state } from './state'

/** `MediaConvergenceVelmor-<App>`, with or without a file, then a route and query. */
const MODULE = /^MediaConvergenceVelmor-([\w-]+)(?:\/index\.html)?\/?(?=[?#]|$)(.*)$/s

/** A mini-app on the media centre's web server, or by the address that it has in the phone itself. */
const PUBLISHED = /^https?:\/\/[^/]+(\/(?:h5|statics|mapps)\/([\w-]+)\/.*)$/s

/** Folder of the live rooms on the web server, and what draws its own title bar. */
const ROOMS = 'qvmm-live-h5'
const HAS_OWN_BAR = /^\/(mapps\/LIVE|statics\/qvmm-live-h5)\//

/** Path of a published mini-app here in the phone, which puts its bridge into the page. */
function publishedPath(address: string) {
  const [, path, name] = PUBLISHED.exec(address) ?? []
  const folder = name === ROOMS ? 'live' : name?.toLowerCase()
  return apps.some((app) => app.toLowerCase() === folder) ? path : undefined
}

/** The host app's own modules, as far as their numbers tell what they are. */
const INNER: Record<string, string> = {
  4: '实名认证',
  23: '更多电台',
  34: '在线广播',
  44: '我的评论',
  45: '我的收藏',
  47: '设置',
  48: '个人资料',
  51: '积分明细',
  52: '搜索媒体号',
  userCenterType: '积分商城',
}

/** What an address says to the host app, wherever in it that stands. */
const flag = (address: string, name: string) =>
  new RegExp(`[?&]${name}=([^&#]*)`, 'i').exec(address)?.[1]

/** Shared addresses that the host app turns into pages of its own, by their content type. */
function openShared(address: string) {
  const kind = flag(address, 'contentType')
  if (kind === '22' || kind === '23') return openPlayer('live', flag(address, 'id')!)
  if (kind === '27') return openPlayer('episode', flag(address, 'vodId')!)
  openNative('客户端页面', address)
}

/** Opens an address in a new window; the personal tab has its place on the home screen. */
export async function openAddress(address: string) {
  if (flag(address, 'login') === '1' && !state.user && !(await askLogin())) return

  const [, inner, query] = /^innerModule:([^?]+)\??(.*)$/.exec(address) ?? []
  if (inner === '39') return openMediaAccount(flag(address, 'mediaId') ?? '')
  if (inner) return openNative(INNER[inner] ?? `客户端模块 ${inner}`, query ?? '')

  if (address.startsWith('/pages/search/')) return openNative('搜索', '搜索服务与内容')

  const [, app, route] = MODULE.exec(address) ?? []
  if (app && !apps.includes(app) && app !== 'playground')
    return openNative(`模块 ${app}`, route ?? '')

  if (app === PERSONAL && !route) return showTab(PERSONAL)

  const path = app ? `/mapps/${app}/index.html${route}` : publishedPath(address)
  // Addresses that pages put together begin as real ones do; this machine has no certificate.
  const url = path ?? address.replace(/^https(?=:\/\/[\w.-]+\.localhost[:/])/, 'http')
  if (!path && !/^https?:\/\//.test(url)) throw new Error(`打不开的地址：${address}`)
  if (flag(url, '_qvOutLink') === 'qv') return openShared(url)
  openWeb(url, {
    hasBar: flag(url, 'hideTopView') !== '1' && !HAS_OWN_BAR.test(url),
    keepsStatusBar: flag(url, 'showstatusbar') === '1',
    hasClose: !path && flag(url, 'hideCloseButton') !== '1',
  })
}
