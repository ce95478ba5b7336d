import { BridgeReceiver, BridgeSender } from '../host/channel'
import { isScriptUrl } from '../host/links'
import { askPartner, keepPartner, keptPartner, loadPartner, readPartner } from './partner'
import type { AppConfig, LoginRequest, PartnerAction } from './partner'
import { isScriptLoaded, outSdkUtils, qvFetch } from './utils'

type Answered = (answer: never) => void

/** What an operation takes: its parameters, and who gets the answer. */
interface Question {
  success?: Answered
  [parameter: string]: unknown
}

const receiver = () => BridgeReceiver.getInstance('webJSBridge')
const sender = () => BridgeSender.getInstance('appJSBridge')

/** Asks the host app, or the partner's kit when the page runs in a partner's app. */
function ask(action: PartnerAction, params?: object, success?: Answered) {
  const partner = keptPartner()
  if (!partner) {
    sender().JSCallNative(action, params, success && receiver().subscribeAction({ success }))
  } else if (partner.handlesActions) {
    void askPartner(partner, action, { params, success })
  }
}

/** Listens until told otherwise. A partner's app raises no events. */
function listen(actionName: string, success?: Answered) {
  if (success && !keptPartner()) receiver().subscribeAction({ actionName, success, remove: false })
}

/** What the host app shows when it shares a page. */
interface Share {
  title?: string
  description?: string
  imageUrl?: string
  url?: string
  time?: string
  sharePoster?: unknown
  posterImageUrl?: string
  coverImageUrl?: string
}

interface LoadRequest {
  json: AppConfig
  complete?: (done: 'success') => void
}

/**
 * Runs the script of the partner that a site's configuration tells of, on this and later pages.
 * Tells whether it stands; `complete` only hears when it does.
 */
async function loadOutSdk({ json, complete }: LoadRequest) {
  keepPartner(json)
  const stands = await loadPartner(readPartner(json))
  if (stands) complete?.('success')
  return stands
}

/** Asks for the partner app's user. `complete` always hears: where no partner can tell, of nobody. */
async function freeLogin(request: LoginRequest) {
  const partner = keptPartner()
  const asked = partner && (await askPartner(partner, 'freeLogin', request))
  if (!asked) request.complete?.()
}

interface TokenRequest {
  appId: string
  success?: Answered
  /** Which cloud platform publishes the app's configuration; without it, it's the page's own host. */
  env?: 'test' | 'pro'
}

const CLOUD_FILES = {
  test: import.meta.env.VITE_CLOUD_PLATFORM_TEST,
  pro: import.meta.env.VITE_CLOUD_PLATFORM,
}

/** Asks the partner of a cloud app for its token. */
function getTokenInfo({ appId, success, env }: TokenRequest) {
  const base = env ? CLOUD_FILES[env] : ''
  const second = Math.floor(Date.now() / 1000) * 1000
  const address = `${base}/app/upload/json/${encodeURIComponent(appId)}/app.json?timestamp=${second}`
  qvFetch(address, undefined, (answer) => {
    const json = Object(answer) as AppConfig
    const partner = readPartner(json)
    if (!partner.script) return
    const askToken = () => askPartner(partner, 'getTokenInfo', { json, success })
    if (isScriptLoaded(partner.script)) void askToken()
    else void loadOutSdk({ json, complete: askToken })
  })
}

const bridge = {
  setBrightness: (p: Question = {}) => ask('setBrightness', p, p.success),
  getUserId: (p: Question = {}) => ask('getUserId', p, p.success),
  getPostImage: (p: { complete?: Answered } = {}) => listen('getPostImage', p.complete),
  callbackPostImage: (p?: object) => ask('callbackPostImage', p),
  share: (p?: Share) => ask('share', p),
  pageReturn: () => ask('pageReturn'),
  touchIntercept: (p?: object) => ask('touchIntercept', p),
  mapsIsInstall: (p: Question = {}) => ask('mapsIsInstall', undefined, p.success),
  openMapApplication: (p?: object) => ask('openMapApplication', p),
  getLocation: (p: Question = {}) => ask('getLocation', undefined, p.success),
  openScanCode: (p: Question = {}) => ask('openScanCode', p, p.success),
  openLaunchWeapp: (p?: object) => ask('openLaunchWeapp', p),
  openNewPage: (p: { data: { url: string } }) => {
    if (!isScriptUrl(p.data.url)) ask('openNewPage', p)
  },
  setShare: (p?: object) => ask('setShare', p),
  setTopBar: (p?: object) => ask('setTopBar', p),
  isShowPopup: (p: Question = {}) => ask('isShowPopup', undefined, p.success),
  startRecord: (p: Question = {}) => ask('startRecord', p, p.success),
  stopRecord: (p: Question = {}) => ask('stopRecord', undefined, p.success),
  playVoice: (p?: object) => ask('playVoice', p),
  addEventListener: listen,
  removeEventListener: (actionName: string, callback?: Answered) =>
    receiver().removeActionCallback({ actionName, callback }),
  loadOutSdk,
  freeLogin,
  getTokenInfo,
  outSdkUtils,
}

/** The bridge to host apps that aren't the maker's own: those of single editions and of partners. */
export type QvCloudBridge = typeof bridge

/** The page's cloud bridge, which it carries as `qvCloud`: one per page, whoever asks first. */
export function createCloudBridge(page: { qvCloud?: QvCloudBridge } = window as object) {
  return (page.qvCloud ??= bridge)
}
