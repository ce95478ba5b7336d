import { openLogin } from './screens/login'
import { openMediaAccount } from './screens/mediaAccount'
import { openPlaceholder } from './screens/placeholder'
import { openPlayer } from './screens/player'
import { PERSONAL_TAB, showTab } from './screens/tabs'
import { openWebView } from './screens/webView'
import { apps, state } from './state'

/**
 * Link to a mini-app, such as `MediaConvergenceVelmor-QV_Client/index.html#/pages/history-list/index`.
 * Everything after the name of the mini-app is optional.
 */
const MINI_APP_LINK = /^MediaConvergenceVelmor-([\w-]+)(?:\/index\.html)?\/?(?=[?#]|$)(.*)$/s

/** URL of a page in a mini-app, on a web server or on the mock phone. */
const MINI_APP_URL = /^https?:\/\/[^/]+(\/(?:h5|statics|mapps)\/([\w-]+)\/.*)$/s

/** Folder in which the mini-app `LIVE` is published. */
const PUBLISHED_LIVE_FOLDER = 'qvmm-live-h5'

/** Pages of `LIVE`, which draw a title bar themselves. */
const HAS_OWN_TITLE_BAR = /^\/(mapps\/LIVE|statics\/qvmm-live-h5)\//

/**
 * Returns the path of a mini-app's page, or `undefined` for other URLs. Open such a page by its path instead
 * of its URL: it then has the same origin as the mock phone, and can call the host.
 */
function getMiniAppPath(url: string) {
  const [, path, folder] = MINI_APP_URL.exec(url) ?? []
  const name = folder === PUBLISHED_LIVE_FOLDER ? 'live' : folder?.toLowerCase()
  return apps.some((app) => app.toLowerCase() === name) ? path : undefined
}

/** Titles of the host's native modules, by their codes in `innerModule:` links. */
const MODULE_TITLES: Record<string, string> = {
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

/** Returns a parameter from the query of a link. The query can come before or after the `#`. */
const getParameter = (link: string, name: string) =>
  new RegExp(`[?&]${name}=([^&#]*)`, 'i').exec(link)?.[1]

/** Opens the native page for a shared URL, depending on its `contentType`. */
function openSharedUrl(url: string) {
  const contentType = getParameter(url, 'contentType')
  if (contentType === '22' || contentType === '23') {
    return openPlayer('live', getParameter(url, 'id')!)
  }
  if (contentType === '27') return openPlayer('episode', getParameter(url, 'vodId')!)
  openPlaceholder('客户端页面', url)
}

/**
 * Opens a link as the host app does: a mini-app, a native module or a URL. Guests have to log in first if
 * the link has `login=1`. Throws if the link is invalid.
 */
export async function openLink(link: string) {
  if (getParameter(link, 'login') === '1' && !state.userId && !(await openLogin())) return

  const [, module, query] = /^innerModule:([^?]+)\??(.*)$/.exec(link) ?? []
  if (module === '39') return openMediaAccount(getParameter(link, 'mediaId') ?? '')
  if (module) return openPlaceholder(MODULE_TITLES[module] ?? `客户端模块 ${module}`, query ?? '')

  if (link.startsWith('/pages/search/')) return openPlaceholder('搜索', '搜索服务与内容')

  const [, app, route] = MINI_APP_LINK.exec(link) ?? []
  if (app && !apps.includes(app) && app !== 'playground') {
    return openPlaceholder(`模块 ${app}`, route ?? '')
  }

  if (app === PERSONAL_TAB && !route) return showTab(PERSONAL_TAB)

  const path = app ? `/mapps/${app}/index.html${route}` : getMiniAppPath(link)
  // Pages compose some URLs with `https:`, but the mock server has no certificate.
  const url = path ?? link.replace(/^https(?=:\/\/[\w.-]+\.localhost[:/])/, 'http')
  if (!path && !/^https?:\/\//.test(url)) throw new Error(`打不开的地址：${link}`)
  if (getParameter(url, '_qvOutLink') === 'qv') return openSharedUrl(url)
  openWebView(url, {
    hasTitleBar: getParameter(url, 'hideTopView') !== '1' && !HAS_OWN_TITLE_BAR.test(url),
    isBelowStatusBar: getParameter(url, 'showstatusbar') === '1',
    hasCloseButton: !path && getParameter(url, 'hideCloseButton') !== '1',
  })
}
