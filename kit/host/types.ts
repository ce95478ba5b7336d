/** The logged-in user; an empty record when nobody is. */
export interface BridgeUserInfo {
  id?: string
  name?: string
  avatar?: string
  headImg?: string
  phone?: string
  info?: MemberInfo
  userInfo?: HostUserInfo
  /** Key of the user's token. */
  userTokenKey?: string
  /** The key, the user's id and the device's token, joined by commas. */
  userToken?: string
}

export interface MemberInfo {
  id: string
  username?: string
  headimg?: string
  phoneNum?: string
  tokenInfo?: { token: string } & TicketInfo
}

interface HostUserInfo {
  userTokenKey?: string
  userInfo?: HostUserInfo
  [member: string]: unknown
}

export interface TicketInfo {
  ticket?: string
  ticketExpMillis?: number
}

export interface SystemInfo {
  /** Height of the status bar in pixels. */
  appStatusBarHeight?: number | string
  device_token?: string
  program_version?: string
  program_name?: string
}

/** The enciphered client sign, with the base address of the site's servers. */
export interface SealedClientSign {
  cs: string
  subDomain: string
  siteId: string
}

export interface SiteInfo {
  id: string
  name?: string
  logo?: string
  domain?: string
  platformDomain?: string
  apiSign?: string
}

export interface HostLocation {
  /** WGS84 degrees; 0 when the host has no position. */
  latitude: number | string
  longitude: number | string
  area?: string
}

export interface ChosenImage {
  /** Local path, for `uploadFile`. */
  path: string
  /** Extension of the file, such as "jpg". */
  fileType: string
  thumbBase64Data?: string
  size?: number
}

export interface ChosenVideo {
  path: string
  /** Local path of a cover picture. */
  cover: string
  fileType: string
  /** In bytes. */
  size: number
}

export interface MiniProgramInfo {
  appName?: string
  shareInfo?: string
  shareUrl?: string
  icon?: string
  code?: string
  appCode?: string
}

/** Settings of the edition's cloud platform; any of them may be empty. */
export interface CloudInfo {
  cloudAppId: string
  cloudAppKey: string
  cloudBaseUrl: string
  O2OBaseUrl: string
}

/** What the host answers to methods that are asked for by name. */
interface CustomAnswers {
  appCache: { value: string }
  appStoreChecking: { isChecking: boolean }
  getApiPublicUnParams: Record<string, unknown>
  getCloudInfo: CloudInfo
  getPlaybackProgress: Record<string, number>
  getSubscribeState: { isSubscribe: number }
  getUserReadRecord: { data: string[] }
  getVideoCoverImage: { coverPath: string }
  goMapSelect: HostLocation & { address: string }
  initClientFont: { data: string; type: string }
  pushSwitch: { value: number }
  showCommentInput: { text: string }
  updateSubscribeState: { isSubscribe: number }
  updateUserInfo: { info: MemberInfo }
}

/** What the host tells with the events that it raises. */
interface HostEvents {
  changeSearchKeywords: { keywords: string }
  changeTheme: { code: string; color: string }
}

export type CustomAnswer<Name> = Name extends keyof CustomAnswers ? CustomAnswers[Name] : unknown
export type HostEvent<Name> = Name extends keyof HostEvents ? HostEvents[Name] : unknown
