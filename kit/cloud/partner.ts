import { loadScript } from '../host/loadScript'
import { SdkLogger } from '../host/messaging'
import { tryParseJson } from '../utils/json'
import { getStorage, setStorage } from '../utils/storage'

/** Part of a site's configuration, for pages that run in the app of a partner. */
interface PartnerSettings {
  /** Whether the partner's script handles actions, such as sharing. */
  isOutSdk?: boolean | number
  /** "other" loads the script from `sdkUrl` in `jsInfo`, anything else from `defaultUrl`. */
  sdkType?: string
  /** JSON with `sdkUrl`, `defaultUrl` and a field for each action that the partner's script handles. */
  jsInfo?: string
  /** Used if `jsInfo` is missing. Both have the same format. */
  appConfigJson?: string
}

export interface AppConfig extends PartnerSettings {
  /** Overrides settings of the same name in `AppConfig` itself. */
  appThirdSdkConfig?: PartnerSettings
}

/** The user of a partner app. */
interface PartnerUser {
  token: string
  userId: string
  username: string
  headimg: string
  phone: string
}

export interface LoginOptions {
  json?: AppConfig
  /** Whether guests see the login screen. By default, they do. */
  goLogin?: boolean
  /** Called without a user if nobody is logged in. */
  complete?: (user?: PartnerUser) => void
}

interface PartnerRequest extends LoginOptions {
  params?: object
  success?: (result: never) => void
}

/** The global variable `outSdk` of a partner's script. */
type PartnerSdk = Record<string, ((...args: unknown[]) => void) | undefined>

/**
 * Functions that call the partner's script, by name of the action. The site's configuration only lists the
 * actions to use. If it also contains code, that code is never run, for security.
 */
const adapters = {
  setBrightness: (sdk, { params, success }) => sdk.setBrightness?.(params, success),
  getUserId: (sdk, { params, success }) => sdk.getUserId?.(params, success),
  callbackPostImage: (sdk, { params }) => sdk.callbackPostImage?.(params),
  share: (sdk, { params }) => sdk.share?.(params),
  pageReturn: (sdk) => sdk.pageReturn?.(),
  touchIntercept: (sdk, { params }) => sdk.touchIntercept?.(params),
  mapsIsInstall: (sdk, { success }) => sdk.mapsIsInstall?.(success),
  openMapApplication: (sdk, { params }) => sdk.openMapApplication?.(params),
  getLocation: (sdk, { success }) => sdk.getLocation?.(success),
  openScanCode: (sdk, { params, success }) => sdk.openScanCode?.(params, success),
  openLaunchWeapp: (sdk, { params }) => sdk.openLaunchWeapp?.(params),
  openNewPage: (sdk, { params }) => sdk.openNewPage?.(params),
  setShare: (sdk, { params }) => sdk.setShare?.(params),
  setTopBar: (sdk, { params }) => sdk.setTopBar?.(params),
  isShowPopup: (sdk, { success }) => sdk.isShowPopup?.(success),
  startRecord: (sdk, { params, success }) => sdk.startRecord?.(params, success),
  stopRecord: (sdk, { success }) => sdk.stopRecord?.(success),
  playVoice: (sdk, { params }) => sdk.playVoice?.(params),
  freeLogin: (sdk, { json, goLogin = true, complete }) =>
    sdk.freeLogin ? sdk.freeLogin(json, goLogin, complete) : complete?.(),
  getTokenInfo: (sdk, { json, success }) => sdk.getTokenInfo?.(json, success),
} satisfies Record<string, (sdk: PartnerSdk, request: PartnerRequest) => void>

export type PartnerAction = keyof typeof adapters

interface Partner {
  hasScriptForActions: boolean
  /** Has a field for each action that the partner's script handles. */
  actions: object
  /** URL of the script, or '' if the site has none. */
  scriptUrl: string
}

const STORAGE_KEY = 'outSdkJsAction'

/**
 * The partner's settings as JSON, if they couldn't be stored because the storage is full or disabled.
 * Otherwise ''.
 */
let unstoredSettings = ''

function toPartner(settings: PartnerSettings): Partner {
  const info = Object(tryParseJson(settings.jsInfo ?? settings.appConfigJson))
  return {
    hasScriptForActions: settings.isOutSdk === true || settings.isOutSdk === 1,
    actions: info,
    scriptUrl: (settings.sdkType === 'other' ? info.sdkUrl : info.defaultUrl) ?? '',
  }
}

const getSettings = ({ appThirdSdkConfig, ...config }: AppConfig): PartnerSettings => ({
  ...config,
  ...appThirdSdkConfig,
})

/** Reads the settings for the partner app from a site's configuration. */
export const parsePartner = (config: AppConfig) => toPartner(getSettings(config))

/** Stores the partner from a site's configuration, for all pages of this origin. */
export function storePartner(config: AppConfig): void {
  const settingsJson = JSON.stringify(getSettings(config))
  unstoredSettings = setStorage(STORAGE_KEY, settingsJson) ? '' : settingsJson
}

/** Returns the partner that `storePartner` stored last, on this or another page. */
export function getStoredPartner(): Partner | undefined {
  const settings = tryParseJson<PartnerSettings>(unstoredSettings || getStorage(STORAGE_KEY))
  return settings && toPartner(settings)
}

/**
 * Loads the partner's script if its origin is one of `VITE_PARTNER_ORIGINS`. Returns whether the script is
 * loaded.
 */
export async function loadPartnerScript({ scriptUrl }: Partner): Promise<boolean> {
  if (!scriptUrl) return false
  try {
    await loadScript(scriptUrl, (import.meta.env.VITE_PARTNER_ORIGINS ?? '').split(' '))
    return true
  } catch {
    SdkLogger.print('Partner script refused or not loaded:', scriptUrl)
    return false
  }
}

/**
 * Loads the partner's script and calls its function for an action. Returns `false` if the partner doesn't
 * handle the action, or its script can't be loaded.
 */
export async function callPartner(
  partner: Partner,
  action: PartnerAction,
  request: PartnerRequest,
): Promise<boolean> {
  if (!(action in partner.actions) || !(await loadPartnerScript(partner))) return false
  const sdk = (window as { outSdk?: PartnerSdk }).outSdk
  if (sdk) adapters[action](sdk, request)
  return !!sdk
}
