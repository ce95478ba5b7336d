import { isScriptUrl } from '../host/links'
import { BridgeReceiver, BridgeSender } from '../host/messaging'
import {
  callPartner,
  storePartner,
  getStoredPartner,
  loadPartnerScript,
  parsePartner,
} from './partner'
import type { AppConfig, LoginOptions, PartnerAction } from './partner'
import { isScriptLoaded, outSdkUtils, qvFetch } from './utils'

type Callback = (result: never) => void

/** Parameters of a call to the host app or the partner's app, and a callback for the result. */
interface CallOptions {
  success?: Callback
  [parameter: string]: unknown
}

const getReceiver = () => BridgeReceiver.getInstance('webJSBridge')
const getSender = () => BridgeSender.getInstance('appJSBridge')

/**
 * Calls the app in whose web view the page runs: the host app through a message, the app of a partner through
 * the partner's script. Does nothing if the partner's `handlesActions` is `false`.
 */
function callApp(action: PartnerAction, params?: object, success?: Callback) {
  const partner = getStoredPartner()
  if (!partner) {
    const callbackName = success && getReceiver().subscribeAction({ success })
    getSender().JSCallNative(action, params, callbackName)
  } else if (partner.hasScriptForActions) {
    void callPartner(partner, action, { params, success })
  }
}

/** Listens to an event until `removeEventListener` is called. Apps of partners have no events. */
function addEventListener(actionName: string, success?: Callback) {
  if (!success || getStoredPartner()) return
  getReceiver().subscribeAction({ actionName, success, remove: false })
}

interface ShareOptions {
  title?: string
  description?: string
  imageUrl?: string
  url?: string
  time?: string
  sharePoster?: unknown
  posterImageUrl?: string
  coverImageUrl?: string
}

interface LoadOptions {
  json: AppConfig
  /** Called only if the script is loaded. */
  complete?: (result: 'success') => void
}

/**
 * Loads the script of the partner in whose app the page runs. The site's configuration contains this partner,
 * who is also stored for later pages. Returns whether the script is loaded.
 */
async function loadOutSdk({ json, complete }: LoadOptions) {
  storePartner(json)
  const isLoaded = await loadPartnerScript(parsePartner(json))
  if (isLoaded) complete?.('success')
  return isLoaded
}

/**
 * Passes the logged-in user of the partner's app to `complete`. Without a partner, or if the partner's script
 * can't return users, `complete` is called without a user.
 */
async function freeLogin(options: LoginOptions) {
  const partner = getStoredPartner()
  const isHandled = partner && (await callPartner(partner, 'freeLogin', options))
  if (!isHandled) options.complete?.()
}

interface TokenOptions {
  appId: string
  success?: Callback
  /**
   * Cloud platform from which the app's configuration is loaded: for tests or for production. By default, it
   * is loaded from the server of this page.
   */
  env?: 'test' | 'pro'
}

const CLOUD_PLATFORM_URLS = {
  test: import.meta.env.VITE_CLOUD_PLATFORM_TEST,
  pro: import.meta.env.VITE_CLOUD_PLATFORM,
}

/**
 * Gets the token of an app on the cloud platform. Loads the app's configuration, which contains the app's
 * partner, and requests the token from the partner's script. `success` isn't called if this fails.
 */
function getTokenInfo({ appId, success, env }: TokenOptions) {
  const baseUrl = env ? CLOUD_PLATFORM_URLS[env] : ''
  const timestamp = Math.floor(Date.now() / 1000) * 1000 // whole seconds
  const url = `${baseUrl}/app/upload/json/${encodeURIComponent(appId)}/app.json?timestamp=${timestamp}`
  qvFetch(url, undefined, (result) => {
    const json = Object(result) as AppConfig
    const partner = parsePartner(json)
    if (!partner.scriptUrl) return
    const requestToken = () => callPartner(partner, 'getTokenInfo', { json, success })
    if (isScriptLoaded(partner.scriptUrl)) void requestToken()
    else void loadOutSdk({ json, complete: requestToken })
  })
}

const bridge = {
  setBrightness: (options: CallOptions = {}) => callApp('setBrightness', options, options.success),
  getUserId: (options: CallOptions = {}) => callApp('getUserId', options, options.success),
  getPostImage: ({ complete }: { complete?: Callback } = {}) =>
    addEventListener('getPostImage', complete),
  callbackPostImage: (params?: object) => callApp('callbackPostImage', params),
  share: (params?: ShareOptions) => callApp('share', params),
  pageReturn: () => callApp('pageReturn'),
  touchIntercept: (params?: object) => callApp('touchIntercept', params),
  mapsIsInstall: (options: CallOptions = {}) =>
    callApp('mapsIsInstall', undefined, options.success),
  openMapApplication: (params?: object) => callApp('openMapApplication', params),
  getLocation: (options: CallOptions = {}) => callApp('getLocation', undefined, options.success),
  openScanCode: (options: CallOptions = {}) => callApp('openScanCode', options, options.success),
  openLaunchWeapp: (params?: object) => callApp('openLaunchWeapp', params),
  openNewPage: (params: { data: { url: string } }) => {
    if (!isScriptUrl(params.data.url)) callApp('openNewPage', params)
  },
  setShare: (params?: object) => callApp('setShare', params),
  setTopBar: (params?: object) => callApp('setTopBar', params),
  isShowPopup: (options: CallOptions = {}) => callApp('isShowPopup', undefined, options.success),
  startRecord: (options: CallOptions = {}) => callApp('startRecord', options, options.success),
  stopRecord: (options: CallOptions = {}) => callApp('stopRecord', undefined, options.success),
  playVoice: (params?: object) => callApp('playVoice', params),
  addEventListener,
  removeEventListener: (actionName: string, callback?: Callback) =>
    getReceiver().removeActionCallback({ actionName, callback }),
  loadOutSdk,
  freeLogin,
  getTokenInfo,
  outSdkUtils,
}

/**
 * Functions for pages that run in the app of a partner or of a single edition, instead of the standard host
 * app.
 */
export type QvCloudBridge = typeof bridge

/** Returns the global variable `qvCloud`. The first call creates it. */
export function createCloudBridge(globals: { qvCloud?: QvCloudBridge } = window as object) {
  globals.qvCloud ??= bridge
  return globals.qvCloud
}
