import { loadScript } from './loadScript'
import type { WithSuccess } from './operations'
import type { BridgeUserInfo, HostLocation } from './types'
import type { UserInfoOptions } from './userInfo'
import { XorCodec } from './xorCodec'

/** The parts of WeChat's JS-SDK that are used here. */
interface WeChat {
  config(settings: object): void
  getLocation(options: WithSuccess<HostLocation>): void
  scanQRCode(options: ScanOptions): void
  previewImage(options: PreviewImageOptions): void
  miniProgram?: { navigateTo(page: { url: string }): void }
}

export interface ProfileOptions extends WithSuccess<unknown> {
  range?: string[]
}

export interface WeChatConfig {
  /** Settings for `wx.config`. They override those from the server. */
  wxConfig?: object
  /**
   * Whether to configure WeChat's JS-SDK with a signature from the media centre's server. By default, only
   * micro-apps do this. The page's URL must have the query parameter `siteId`.
   */
  useMediaConvergenceQvWx?: boolean
}

export interface ScanOptions extends WithSuccess<unknown> {
  needResult?: number
  scanType?: string[]
  type?: string
}

export interface PreviewImageOptions {
  /** URL of the image that is shown first. */
  current: string
  urls: string[]
}

/**
 * Folder names of micro-apps start with this prefix. Micro-apps are small web apps that the media centre's
 * server publishes under `/applet/app/`.
 */
const MICRO_APP_PREFIX = 'RedesignVelmorMicro-'

const getWeChat = () => (window as { wx?: WeChat }).wx

async function loadWeChatJsSdk() {
  if (!getWeChat()) await loadScript(import.meta.env.VITE_WECHAT_SCRIPT)
  return getWeChat()
}

async function fetchJson(url: string, options?: RequestInit) {
  const headers = { 'X-Requested-With': 'XMLHttpRequest', ...options?.headers }
  const response = await fetch(url, { ...options, headers })
  if (!response.ok) throw new Error(`${url} answered ${response.status}`)
  return response.json()
}

/**
 * Loads WeChat's JS-SDK. Also configures the JS-SDK if the media centre's server signs the page's URL.
 * Functions such as `scanQRCode` need this configuration.
 */
export async function config({ wxConfig, useMediaConvergenceQvWx }: WeChatConfig = {}) {
  const sdk = await loadWeChatJsSdk()
  const siteId = new URLSearchParams(location.search).get('siteId')
  const isSigned = useMediaConvergenceQvWx ?? location.href.includes(`/${MICRO_APP_PREFIX}`)
  if (!siteId || !isSigned) return

  const query = new URLSearchParams({ url: encodeURI(location.href), siteId })
  const { appid, timestamp, nonceStr, signature } = await fetchJson(
    `/auxiliaryapi/api/content/wxShare/wechatParam?${query}`,
  )
  const jsApiList = ['getLocation', 'scanQRCode', 'previewImage']
  sdk?.config({ appId: appid, timestamp, nonceStr, signature, jsApiList, ...wxConfig })
}

/**
 * Returns the user whose data the WeChat mini program has added to the page's URL. If the URL contains no
 * user, returns `{}`, and with `goLogin` also opens the mini program's login page.
 */
async function findUser({
  goLogin,
  wxMiniProgramLoginUrl,
}: UserInfoOptions): Promise<BridgeUserInfo> {
  // If the page's route is in the hash, the query is there too, as in `#/page?_wx_u=…`.
  const query = location.search || location.href.split('?').slice(1).join('?')
  const encodedUser = new URLSearchParams(query).get('_wx_u')
  if (encodedUser) return decodeUser(encodedUser)
  if (goLogin) {
    const sdk = await loadWeChatJsSdk()
    sdk?.miniProgram?.navigateTo({ url: wxMiniProgramLoginUrl ?? '/pages/login/index' })
  }
  return {}
}

function decodeUser(encodedUser: string): BridgeUserInfo {
  try {
    return {
      info: JSON.parse(XorCodec.xorDecrypt(encodedUser, import.meta.env.VITE_WECHAT_USER_KEY)),
    }
  } catch {
    return {}
  }
}

/** Calls `success` with the user from the page's URL, or with `{}` if the URL contains none. */
export const getUserInfo = async (options: UserInfoOptions) =>
  options.success?.(await findUser(options))

/**
 * Gets the user's profile from the media centre's server. Works only in micro-apps and in the demo of this
 * SDK. For a guest, opens the mini program's login page and doesn't call `success`.
 */
export async function getUserProfile({ range = ['ACCOUNT'], success }: ProfileOptions) {
  if (!/\/applet\/app\/RedesignVelmorMicro-|\/h5\/velmor-sdk-demo/.test(location.pathname)) return
  const { info } = await findUser({ goLogin: true })
  if (!info) return

  const folder =
    location.pathname.split('/').find((segment) => segment.includes(MICRO_APP_PREFIX)) ??
    import.meta.env.VITE_MICRO_APP_FOLDER
  const [site, microApp] = await Promise.all([
    fetchJson('/json/config/site.sitejson'),
    fetchJson(`/applet/app/${folder}/json/app.json`),
  ])
  const { data } = await fetchJson('/miniprogramapi/user/open-info', {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify({ appId: microApp.miniAppId, range, siteId: site.id, userId: info.id }),
  })
  success?.({ data })
}

export const getLocation = ({ success }: WithSuccess<HostLocation>) =>
  getWeChat()?.getLocation({
    success: ({ latitude, longitude }) => success?.({ latitude, longitude }),
  })

export const scanQRCode = ({ needResult = 0, scanType, success }: ScanOptions) =>
  getWeChat()?.scanQRCode({ needResult, ...(scanType && { scanType }), success })

export const previewImage = ({ current, urls }: PreviewImageOptions) =>
  getWeChat()?.previewImage({ current, urls })
