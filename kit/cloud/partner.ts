import { loadScript } from '../host/boot'
import { SdkLogger } from '../host/channel'
import { tryParseJson } from '../utils/json'
import { getStorage, setStorage } from '../utils/storage'

/** What a site publishes about the partner app that its pages run in. */
interface PartnerSettings {
  /** The app handles our actions itself. */
  isOutSdk?: boolean | number
  /** "other" takes the script from `sdkUrl`, anything else from `defaultUrl`. */
  sdkType?: string
  /** JSON text: the two addresses, and one member for each action that the partner handles. */
  jsInfo?: string
  appConfigJson?: string
}

export interface AppConfig extends PartnerSettings {
  /** Settings may lie in here; those that don't stand beside it. */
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

export interface LoginRequest {
  json?: AppConfig
  /** False asks for the user without showing a login. */
  goLogin?: boolean
  /** Gets nothing when nobody is logged in. */
  complete?: (user?: PartnerUser) => void
}

interface PartnerRequest extends LoginRequest {
  params?: object
  success?: (answer: never) => void
}

/** What a partner's script puts on the page as `outSdk`. */
type PartnerKit = Record<string, ((...values: unknown[]) => void) | undefined>

/** Our own roads into a partner's kit: a configuration opens them, but none of its text is run. */
const adapters = {
  setBrightness: (kit, { params, success }) => kit.setBrightness?.(params, success),
  getUserId: (kit, { params, success }) => kit.getUserId?.(params, success),
  callbackPostImage: (kit, { params }) => kit.callbackPostImage?.(params),
  share: (kit, { params }) => kit.share?.(params),
  pageReturn: (kit) => kit.pageReturn?.(),
  touchIntercept: (kit, { params }) => kit.touchIntercept?.(params),
  mapsIsInstall: (kit, { success }) => kit.mapsIsInstall?.(success),
  openMapApplication: (kit, { params }) => kit.openMapApplication?.(params),
  getLocation: (kit, { success }) => kit.getLocation?.(success),
  openScanCode: (kit, { params, success }) => kit.openScanCode?.(params, success),
  openLaunchWeapp: (kit, { params }) => kit.openLaunchWeapp?.(params),
  openNewPage: (kit, { params }) => kit.openNewPage?.(params),
  setShare: (kit, { params }) => kit.setShare?.(params),
  setTopBar: (kit, { params }) => kit.setTopBar?.(params),
  isShowPopup: (kit, { success }) => kit.isShowPopup?.(success),
  startRecord: (kit, { params, success }) => kit.startRecord?.(params, success),
  stopRecord: (kit, { success }) => kit.stopRecord?.(success),
  playVoice: (kit, { params }) => kit.playVoice?.(params),
  freeLogin: (kit, { json, goLogin = true, complete }) =>
    kit.freeLogin ? kit.freeLogin(json, goLogin, complete) : complete?.(),
  getTokenInfo: (kit, { json, success }) => kit.getTokenInfo?.(json, success),
} satisfies Record<string, (kit: PartnerKit, request: PartnerRequest) => void>

export type PartnerAction = keyof typeof adapters

interface Partner {
  handlesActions: boolean
  /** Has a member for each action that the partner handles. */
  actions: object
  /** Address of the script; empty when the site names none. */
  script: string
}

const STORED = 'outSdkJsAction'

/** The settings' text, when the storage is full or closed: they then hold for this page alone. */
let unstored = ''

function partnerOf(settings: PartnerSettings): Partner {
  const kit = Object(tryParseJson(settings.jsInfo ?? settings.appConfigJson))
  return {
    handlesActions: settings.isOutSdk === true || settings.isOutSdk === 1,
    actions: kit,
    script: (settings.sdkType === 'other' ? kit.sdkUrl : kit.defaultUrl) ?? '',
  }
}

const settingsOf = ({ appThirdSdkConfig, ...config }: AppConfig): PartnerSettings => ({
  ...config,
  ...appThirdSdkConfig,
})

/** The partner that a site's configuration tells of. */
export const readPartner = (config: AppConfig) => partnerOf(settingsOf(config))

/** From now on all pages of this origin run in that partner's app. */
export function keepPartner(config: AppConfig): void {
  const text = JSON.stringify(settingsOf(config))
  unstored = setStorage(STORED, text) ? '' : text
}

/** The partner in whose app the page runs, if it was ever told of one. */
export function keptPartner(): Partner | undefined {
  const settings = tryParseJson<PartnerSettings>(unstored || getStorage(STORED))
  return settings && partnerOf(settings)
}

/** Runs the partner's script, if the deployment trusts its origin. Tells whether it stands. */
export async function loadPartner({ script }: Partner): Promise<boolean> {
  if (!script) return false
  try {
    await loadScript(script, (import.meta.env.VITE_PARTNER_ORIGINS ?? '').split(' '))
    return true
  } catch {
    SdkLogger.print('Partner script refused or not loaded:', script)
    return false
  }
}

/** Hands an action to the partner's kit, once that stands. Tells whether anyone took it. */
export async function askPartner(
  partner: Partner,
  action: PartnerAction,
  request: PartnerRequest,
): Promise<boolean> {
  if (!(action in partner.actions) || !(await loadPartner(partner))) return false
  const kit = (window as { outSdk?: PartnerKit }).outSdk
  if (kit) adapters[action](kit, request)
  return !!kit
}
