import { account, apps } from './state'
import { askLogin } from './screens/login'
import { openNative } from './screens/native'
import { openWeb } from './screens/web'

/** `MediaConvergenceVelmor-<App>`, with or without a file, then a route and query. */
const MODULE = /^MediaConvergenceVelmor-([\w-]+)(?:\/index\.html)?\/?(?=[?#]|$)(.*)$/s

/** The host app's own modules, as far as their numbers tell what they are. */
const INNER: Record<string, string> = {
  4: '实名认证',
  23: '更多电台',
  34: '在线广播',
  39: '媒体号主页',
  47: '设置',
  48: '个人资料',
  51: '积分明细',
  userCenterType: '积分商城',
}

/** Shared addresses that the host app turns into pages of its own, by content type. */
const PLAYERS: Record<string, string> = { 22: '电视直播', 23: '广播直播', 27: '广播节目' }

/** What an address says to the host app, wherever in it that stands. */
const flag = (address: string, name: string) =>
  new RegExp(`[?&]${name}=([^&#]*)`, 'i').exec(address)?.[1]

/** Opens an address in a new window. */
export async function openAddress(address: string) {
  if (flag(address, 'login') === '1' && !account() && !(await askLogin())) return

  const [, inner, query] = /^innerModule:([^?]+)\??(.*)$/.exec(address) ?? []
  if (inner) return openNative(INNER[inner] ?? `客户端模块 ${inner}`, query ?? '')

  const [, app, route] = MODULE.exec(address) ?? []
  if (app && !apps.includes(app) && app !== 'trial') return openNative(`模块 ${app}`, route ?? '')

  const url = app ? `/mapps/${app}/index.html${route}` : address
  if (!app && !/^https?:\/\//.test(url)) throw new Error(`打不开的地址：${address}`)
  if (flag(url, '_qvOutLink') === 'qv') {
    return openNative(PLAYERS[flag(url, 'contentType') ?? ''] ?? '客户端页面', url)
  }
  openWeb(url, {
    hasBar: flag(url, 'hideTopView') !== '1',
    keepsStatusBar: flag(url, 'showstatusbar') === '1',
    hasClose: !app && flag(url, 'hideCloseButton') !== '1',
  })
}
