import { isInHost } from 'kit/host/env'
import { isScriptUrl, openLink } from 'kit/host/links'
import { toast } from 'kit/ui/toast'
import type { NewsRecord } from '#api/channels'
import { getServeUrl } from '#api/page'
import type { ServiceItem } from '#api/services'
import { getEnvType, isInMiniProgram } from '#environment'
import { qv } from '#host'
import { isUserKnown, readerNamed, user } from '#reader'
import { getSiteInfo } from '#site'
import { variant } from '#variant'
import { askProgram } from './miniProgram'
import { byNewestTap, whileNewest } from './taps'

/** How a record is read: as nothing, a mini program or a link. */
type LinkKind = 0 | 1 | 2

type Target = string | ServiceItem | null | undefined

/** Of the mini programs in whose web views these pages stand: a page that leaves them, and a tab. */
const JUMP_OUT = '/pages/jumpOut/jumpOut'
export const ALL_SERVICES = 'switchTab:/pages/allServe/index'

const isNowhere = (link: unknown): link is '' | '#' | null | undefined => !link || link === '#'

/** Web pages learn who reads. It goes to the very end, where their servers look for it. */
async function withUserId(link: string) {
  if (!/^https?:\/\//i.test(link) || /[?&]userId=/.test(link)) return link
  if (!isUserKnown.value) await whileNewest(readerNamed())
  const joint = link.includes('?') ? '&' : '?'
  return `${link}${joint}userId=${encodeURIComponent(user.value.id ?? '')}`
}

const tellClientOnly = () => {
  const { appName } = variant
  toast(getEnvType() === 'xcx' && appName ? `请下载${appName}APP` : '请在客户端打开')
}

/** Whether the phone's app shows the page; tells the reader to open it there if not. */
export function isInClientApp(tell = false) {
  if (!isInHost() && tell) tellClientOnly()
  return isInHost()
}

const LOGIN_HOSTS: string[] = import.meta.env.VITE_DECORATION_LOGIN_HOSTS.split(',')

const wantsLogin = (link: string) =>
  /[?&]login=1(&|#|$)/.test(link) ||
  [...LOGIN_HOSTS, 'market', 'o2o'].some((mark) => link.includes(mark))

/** A web page within the mini program around this one. */
function openWebView(link: string) {
  const login =
    (getEnvType() === 'zfb' || variant.logsInFromWeChat) && wantsLogin(link) ? '&isLogin=1' : ''
  return askProgram('navigateTo', {
    url: `${variant.programPages.web}?url=${encodeURIComponent(link)}${login}`,
  })
}

/** Browsers may refuse a window that a tap opens only after an answer: then it is this one. */
function openInBrowser(link: string) {
  if (!openLink(link)) location.href = link
}

function openWebPage(link: string) {
  if (isScriptUrl(link)) return // a window would run it as this page
  return isInMiniProgram() ? openWebView(link) : openInBrowser(link)
}

const decode = (text: string) => {
  try {
    return decodeURIComponent(text)
  } catch {
    return text
  }
}

/** What a link says after its "?"; values may hold an "=" of their own. */
function readFields(link: string) {
  const pairs = link.slice(link.indexOf('?') + 1).split('&')
  return Object.fromEntries(
    pairs.map((pair) => {
      const end = pair.indexOf('=')
      return end < 0 ? [pair, ''] : [pair.slice(0, end), decode(pair.slice(end + 1))]
    }),
  ) as { appid?: string; path?: string }
}

/** Another mini program, which only this one can open. */
async function openMiniProgramLink(target: string | { appid?: string; path?: string }) {
  if (typeof target === 'string' && getEnvType() === 'zfb') {
    return askProgram('navigateTo', { url: `${JUMP_OUT}?url=${encodeURIComponent(target)}` })
  }
  const { appid, path = '' } = typeof target === 'string' ? readFields(target) : target
  if (!appid) return toast('缺少目标小程序 appId')
  if (getEnvType() !== 'xcx') return tellClientOnly()
  const query = `appid=${encodeURIComponent(appid)}&path=${encodeURIComponent(path)}`
  await askProgram('navigateTo', { url: `${variant.programPages.other}?${query}` })
}

const isProgramLink = (link: string) =>
  /^(openMini|alipays):\/\//.test(link) || link.includes(import.meta.env.VITE_ALIPAY_SHORT_LINKS)

/** Where a micro-app has its pages. */
const lookUp = (appCode: string) => whileNewest(getServeUrl(appCode))

/** Whether a link leads to a page or a tab of the mini program around this page. */
const isProgramPage = (link: string) => /^(switchTab|\/pages)/.test(link)

/** Opens a page of the mini program around this page, or one of its tabs: "switchTab:/pages/…". */
const openProgramPage = (link: string) =>
  askProgram(link.startsWith('switchTab') ? 'switchTab' : 'navigateTo', {
    url: link.replace(/^switchTab[:：]/, ''),
  })

/** Opens a link in a browser or a mini program. */
async function followLink(link?: string): Promise<void> {
  if (isNowhere(link)) return
  if (isProgramLink(link)) return openMiniProgramLink(link)
  if (/^(innerModule:|MediaConvergenceVelmor-)/.test(link)) return tellClientOnly()
  if (isProgramPage(link)) return isInMiniProgram() ? openProgramPage(link) : tellClientOnly()
  if (!link.startsWith('RedesignVelmorMicro-')) return openWebPage(await withUserId(link))
  const [app] = await lookUp(link)
  if (!app) return toast('服务不存在')
  if (app.appUrl) await openWebPage(await withUserId(app.appUrl))
}

async function openServiceItem(item: ServiceItem): Promise<void> {
  const { nativeCode, accessMode, wxAppid, originalUrl, linkUrl, appCode = '' } = item
  if (nativeCode === 'TBNW') return toast('此业务未到开放时间')
  if (Number(accessMode) === 2) return openMiniProgramLink({ appid: wxAppid, path: originalUrl })
  if (Number(accessMode) === 3) return followLink(linkUrl)
  if (accessMode) {
    const [app] = await lookUp(appCode)
    return app ? followLink(app.appUrl) : toast('服务不存在')
  }
  if (item.alias) return followLink(linkUrl)
  if (item.title === '更多服务') return openProgramPage(ALL_SERVICES)
  if (Number(item.type) === 1) return followLink(item.url)
  if (Number(item.type) === 4) return openProgramOf(item)
}

function openProgramOf({
  miniProgramId,
  miniProgramHomePage,
  loginState,
  description,
}: ServiceItem) {
  const path = (miniProgramHomePage ?? '').replace('.html', '')
  if (miniProgramId === import.meta.env.VITE_DECORATION_PROGRAM) {
    return openProgramPage(path.startsWith('/') ? path : `/${path}`)
  }
  const appid = Number(loginState) === 1 ? miniProgramId : description
  return openMiniProgramLink({ appid, path })
}

/** Opens a link or a service in a mini program. */
const goInProgram = (target: string | ServiceItem) =>
  typeof target === 'string' ? followLink(target) : openServiceItem(target)

async function follow(target: Target, kind: LinkKind) {
  if (isNowhere(target)) return
  const link = typeof target === 'string' ? await withUserId(target) : target
  if (isInMiniProgram()) return goInProgram(link)
  if (typeof link === 'string') return isInHost() ? qv.openWindow({ url: link }) : followLink(link)
  if (kind === 1) {
    const url = link.linkUrl || link.url
    if (isInHost()) qv.execCustomMethod('openMiniProgram', { data: link })
    else if (url) await followLink(url)
    else tellClientOnly()
  } else if (kind === 2) {
    const url = link.url || link.linkUrl
    if (!url) toast('暂无跳转地址')
    else if (isInHost()) qv.openWindow({ url })
    else await followLink(url)
  }
}

async function followNews(item: NewsRecord | string) {
  if (typeof item === 'string') return isInMiniProgram() ? followLink(item) : follow(item, 0)
  if (isInHost() && !isInMiniProgram()) return qv.openNewsDetail({ data: item })
  const link = item.data?.url
  if (!link) return tellClientOnly() // most news have a page only in the phone's app
  if (!isInMiniProgram()) return follow(link, 0)
  if (link !== '#') await followLink(`${link}${link.includes('?') ? '&' : '?'}isHideGuideBar=1`)
}

async function followChannel(channel: { id?: string; alias?: string; name?: string }) {
  if (isInHost()) return qv.openChannel(channel)
  if (!variant.channelPage) return tellClientOnly()
  const { id: siteId = '' } = await whileNewest(getSiteInfo())
  const query = `siteId=${siteId}&channalId=${encodeURIComponent(channel.id ?? '')}`
  await follow(`${variant.channelPage}?${query}`, 0)
}

const openTarget = byNewestTap(follow)

/**
 * Opens what a block leads to, in the way of what shows the page. What leads nowhere doesn't stop what is
 * being opened.
 *
 * @param requireClient whether only the phone's app can
 */
export async function openWindow(target: Target, kind: LinkKind = 0, requireClient = false) {
  if (requireClient && !isInHost()) return
  if (kind === 2 && !target) toast('暂无跳转地址')
  else if (!isNowhere(target)) await openTarget(target, kind)
}

/** Opens an article in the phone's own page for it; elsewhere its page on the web. */
export const openNewsItem = byNewestTap(
  async (item?: NewsRecord | string) => item && followNews(item),
)

export const openChannelItem = byNewestTap(followChannel)

/** Whether channels can be opened here; where they can't, they aren't offered. */
export const opensChannels = () => isInHost() || !!variant.channelPage

/** Opens a page of the mini program around this one: "switchTab:/pages/…" one of its tabs. */
export const navigateInMiniProgram = byNewestTap(goInProgram)

/** Closes the page, or leads back in a mini program. */
export const closeWindow = byNewestTap(async () => {
  if (isInHost()) qv.closeWindow()
  else if (isInMiniProgram()) await askProgram('navigateBack', { delta: 1 })
})
