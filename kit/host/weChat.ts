import { loadScript } from './boot'
import type { Answered } from './operations'
import type { BridgeUserInfo, HostLocation } from './types'
import type { UserQuery } from './userInfo'
import { XorCodec } from './xorCodec'

/** The part of WeChat's interface that the bridge uses. */
interface WeChat {
  config(settings: object): void
  getLocation(options: Answered<HostLocation>): void
  scanQRCode(options: ScanQuery): void
  previewImage(options: Gallery): void
  miniProgram?: { navigateTo(page: { url: string }): void }
}

export interface ProfileQuery extends Answered<unknown> {
  range?: string[]
}

export interface WeChatConfig {
  /** Laid over the settings that the bridge makes. */
  wxConfig?: object
  /** Whether the media centre signs the page; unless told, it does for pages of its micro-apps. */
  useMediaConvergenceQvWx?: boolean
}

export interface ScanQuery extends Answered<unknown> {
  needResult?: number
  scanType?: string[]
  type?: string
}

export interface Gallery {
  /** Address of the picture that is shown first. */
  current: string
  urls: string[]
}

const MICRO_APP = 'RedesignVelmorMicro-'

const weChat = () => (window as { wx?: WeChat }).wx

async function loadWeChatJsSdk() {
  if (!weChat()) await loadScript(import.meta.env.VITE_WECHAT_SCRIPT)
  return weChat()
}

async function fetchJson(address: string, options?: RequestInit) {
  const headers = { 'X-Requested-With': 'XMLHttpRequest', ...options?.headers }
  const response = await fetch(address, { ...options, headers })
  if (!response.ok) throw new Error(`${address} answered ${response.status}`)
  return response.json()
}

/** Lets the page use WeChat's interface, for which the media centre signs the page's address. */
export async function config({ wxConfig, useMediaConvergenceQvWx }: WeChatConfig = {}) {
  const sdk = await loadWeChatJsSdk()
  const siteId = new URLSearchParams(location.search).get('siteId')
  if (!siteId || !(useMediaConvergenceQvWx ?? location.href.includes(`/${MICRO_APP}`))) return

  const query = new URLSearchParams({ url: encodeURI(location.href), siteId })
  const { appid, timestamp, nonceStr, signature } = await fetchJson(
    `/auxiliaryapi/api/content/wxShare/wechatParam?${query}`,
  )
  const jsApiList = ['getLocation', 'scanQRCode', 'previewImage']
  sdk?.config({ appId: appid, timestamp, nonceStr, signature, jsApiList, ...wxConfig })
}

/** The user whom the embedding mini program hands over in the address; nobody else is known. */
async function findUser({ goLogin, wxMiniProgramLoginUrl }: UserQuery): Promise<BridgeUserInfo> {
  // Pages with routes after "#" carry their query there.
  const query = location.search || location.href.split('?').slice(1).join('?')
  const sealed = new URLSearchParams(query).get('_wx_u')
  if (sealed) return readUser(sealed)
  if (goLogin) {
    const sdk = await loadWeChatJsSdk()
    sdk?.miniProgram?.navigateTo({ url: wxMiniProgramLoginUrl ?? '/pages/login/index' })
  }
  return {}
}

function readUser(sealed: string): BridgeUserInfo {
  try {
    return { info: JSON.parse(XorCodec.xorDecrypt(sealed, import.meta.env.VITE_WECHAT_USER_KEY)) }
  } catch {
    return {}
  }
}

export const getUserInfo = async (options: UserQuery) => options.success?.(await findUser(options))

/** The media centre knows the profiles of its micro-apps' users. */
export async function getUserProfile({ range = ['ACCOUNT'], success }: ProfileQuery) {
  if (!/\/applet\/app\/RedesignVelmorMicro-|\/h5\/velmor-sdk-demo/.test(location.pathname)) return
  const { info } = await findUser({ goLogin: true })
  if (!info) return

  const folder =
    location.pathname.split('/').find((part) => part.includes(MICRO_APP)) ??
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

export const getLocation = ({ success }: Answered<HostLocation>) =>
  weChat()?.getLocation({
    success: ({ latitude, longitude }) => success?.({ latitude, longitude }),
  })

export const scanQRCode = ({ needResult = 0, scanType, success }: ScanQuery) =>
  weChat()?.scanQRCode({ needResult, ...(scanType && { scanType }), success })

export const previewImage = ({ current, urls }: Gallery) =>
  weChat()?.previewImage({ current, urls })
