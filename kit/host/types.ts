/** The logged-in user, or `{}` for a guest. */
export interface BridgeUserInfo {
  id?: string
  name?: string
  avatar?: string
  headImg?: string
  phone?: string
  info?: MemberInfo
  userInfo?: HostUserInfo
  userTokenKey?: string
  /** `userTokenKey`, the user's id and the device token, joined by commas. */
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
  [field: string]: unknown
}

export interface TicketInfo {
  ticket?: string
  ticketExpMillis?: number
}

export interface SystemInfo {
  /** In px. */
  appStatusBarHeight?: number | string
  device_token?: string
  program_version?: string
  program_name?: string
}

/** Data that the page needs for requests to the site's servers. */
export interface EncryptedClientSign {
  /** The client sign, a secret that signs requests. Encrypted with AES. */
  cs: string
  /** Base URL of the servers. */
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
  /** In degrees (WGS-84), or 0 if the phone doesn't know its position. */
  latitude: number | string
  longitude: number | string
  area?: string
}

export interface ChosenImage {
  /** Local path, for `uploadFile`. */
  path: string
  /** File extension, such as "jpg". */
  fileType: string
  thumbBase64Data?: string
  size?: number
}

export interface ChosenVideo {
  path: string
  /** Local path of the cover image. */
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

/** Settings of the edition's cloud platform. Any of them may be missing or empty. */
export interface CloudInfo {
  cloudAppId: string
  cloudAppKey: string
  cloudBaseUrl: string
  O2OBaseUrl: string
}

/** Results of the operations that are called with `execCustomMethod`. */
interface CustomMethodResults {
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

/** Data that the host sends with its events, by event name. */
interface HostEvents {
  changeSearchKeywords: { keywords: string }
  changeTheme: { code: string; color: string }
}

export type CustomMethodResult<Name> = Name extends keyof CustomMethodResults
  ? CustomMethodResults[Name]
  : unknown
export type HostEventData<Name> = Name extends keyof HostEvents ? HostEvents[Name] : unknown
