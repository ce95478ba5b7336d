import { callNative, openOnce } from './call'
import { openLink, publishedUrl } from './links'
import type { ChosenImage, ChosenVideo, SealedClientSign, SiteInfo, SystemInfo } from './types'

export interface Answered<Answer> {
  /** Runs once, with the host's answer. */
  success?: (answer: Answer) => void
}

/** Options that only the host understands. */
export type AnyOptions = object | { [member: string]: unknown }

/** The arguments of an operation: its options may be left out where none of them is needed. */
type Given<Options, All = Options> =
  Partial<Options> extends Options ? [options?: All] : [options: All]

// The kinds of operation. Each learns its name from its place in the table below. Where the
// type of an answer says less than the caller knows, the caller's callback says more.

/** Tells the host its name and nothing else, whatever the caller gives. */
const order =
  () =>
  (actionName: string) =>
  (..._: unknown[]) =>
    callNative({ actionName })

/** Asks the host something that needs no options. */
const query =
  <Answer = unknown>() =>
  (actionName: string) =>
  <Known extends Answer = Answer>({ success }: Answered<Known> = {}) =>
    callNative({ actionName, success })

/** The same for a record of which callers read fields: it is empty when the host has none to give. */
const record =
  <Answer extends object>() =>
  (actionName: string) =>
  <Known extends Answer = Answer>({ success }: Answered<Known> = {}) =>
    callNative<Known>({
      actionName,
      success: success && ((answer = {} as Known) => success(answer)),
    })

/** Hands the options to the host. */
const send =
  <Options extends object = AnyOptions>() =>
  (actionName: string) =>
  (...[parameters]: Given<Options>) =>
    callNative({ actionName, parameters })

/** The same for what lies over the page then. */
const open =
  <Options extends object = AnyOptions>() =>
  (actionName: string) =>
  (...[parameters]: Given<Options>) =>
    openOnce([actionName, parameters], () => callNative({ actionName, parameters }))

/** Hands the options to the host and waits for its answer. */
const request =
  <Options extends object = AnyOptions, Answer = unknown>() =>
  (actionName: string) =>
  <Known extends Answer = Answer>(...[parameters]: Given<Options, Options & Answered<Known>>) =>
    callNative({ actionName, parameters, success: parameters?.success })

interface ShareData {
  title?: string
  desc?: string
  link?: string
  imgUrl?: string
  contentType?: number | string
  contentId?: number | string
  sharePoster?: boolean
  posterImageUrl?: string
  coverImageUrl?: string
  time?: number | string
}

interface ImageChoice {
  /** Most pictures to choose. */
  count?: number
  type?: number
  allowEditPic?: boolean
  /** Such as "16:9". */
  cropRatio?: string
  needCircleCrop?: boolean
  circleCropRadius?: number
}

/** A request that the host sends itself; it answers with the server's. */
interface ApiRequest {
  url: string
  method: string
  type?: string
  public?: boolean
  params?: object
}

interface Upload {
  url: string
  /** Form field of the file. */
  name: string
  /** Further form fields. */
  params?: object
  /** Local paths, as the host's pickers give them. */
  files: string[]
  header?: Record<string, string>
  fileType?: string
}

const table = {
  /** Opens a window of the host on a mini-app, a module of the host or a web address. */
  openWindow: (actionName: string) => (parameters: { url: string; pointName?: string }) =>
    openOnce(parameters, () =>
      callNative({
        actionName,
        parameters,
        normalBrowser: () => openLink(publishedUrl(parameters.url)),
      }),
    ),

  getSystemInfo: record<SystemInfo>(),
  getMenuButtonBoundingClientRect: query<DOMRectReadOnly>(),

  getAppUsToken: query(),
  /** Opens the host's login. */
  goLogin: order(),
  /** Opens the host's page that binds a phone number to the account. */
  goBindPhoneNum: order(),
  goUcenter: order(),
  goRoot: order(),

  getClientSign: request<{ moduleCode?: string }, SealedClientSign>(),
  getSiteJson: record<{ data?: SiteInfo }>(),
  requestApi: request<ApiRequest>(),

  closeWindow: order(),
  webViewGoBack: order(),
  /** Opens an address outside the host's own windows. */
  openOutWindow: open<{ url: string }>(),
  /** Opens a page of a mini-app folder that the host keeps. */
  openLocalPage: open<{ dir: string; souces: string; path: string }>(),
  /** Opens the host's own page of an article, given as the record of a list. */
  openNewsDetail: open<{ data: object }>(),
  openChannel: open<{ alias?: string; id?: number | string; name?: string }>(),
  openClientPage: open<{ type: number | string; data?: unknown }>(),
  openService: open(),
  /** Shows the privacy policy (0) or the user agreement (1). */
  openProtocol: send<{ type: 0 | 1 }>(),
  linkToSubApp: send(),
  openMiniProgram: open(),
  goMapNavigation: send<{ latitude: number; longitude: number; coordType: number }>(),
  hideNativeNavigation: send<{ isShow: boolean }>(),
  /** Switches the swipe that closes the window. */
  interactivePopDisabled: send<{ disabled: boolean }>(),
  closeWebViewBounces: send<{ bounces: boolean | number }>(),
  touchIntercept: send(),
  hideProgressBar: order(),
  webViewScrollEnabled: send(),
  showToast: send(),

  showShareMenu: send<ShareData>(),
  updateAppMessageShareData: send<ShareData>(),
  updateTimelineShareData: send<ShareData>(),
  onMenuShareWechatSession: send<ShareData>(),
  onMenuShareQQ: send<ShareData>(),
  onMenuShareQZone: send<ShareData>(),
  onMenuShareWeibo: send<ShareData>(),
  onMenuSharePlatform: send<ShareData>(),
  posterShare: send(),
  copyShareUrl: order(),
  getShareChannel: query(),

  chooseImage: request<ImageChoice, { list?: ChosenImage[] }>(),
  chooseVideo: request<AnyOptions, ChosenVideo>(),
  chooseFile: request(),
  /** The host uploads the files and answers with the server's answer. */
  uploadFile: request<Upload>(),
  saveImage: send(),
  processScanResult: send(),

  playVideo: send<{ url: string; cover?: string; title?: string }>(),
  playVoice: send(),
  /** Opens the host's vertical player at one of the videos. */
  shortVideoPlayList: send<{ channelId?: number | string; index: number; list: object[] }>(),
  readNewsByVoice: send<{ id: number | string; title: string; content: string }>(),
  stopRecord: query<{ data: string }>(),
  voiceToText: query(),

  setBrightness: request(),
  getBrightness: query(),
  vibrateFeedback: send(),
  createShortCut: send(),
  makeCall: send<{ phoneNumber: string; tel: string; mobile?: string; data?: object }>(),
  sendMail: send(),
  makeMsm: send(),
  getPasteboardContent: query(),
  checkAppInstalled: request(),

  getManuscriptStatus: request(),
  getAdvertChannel: request(),
  percentErrorCorrect: query(),
  updateClientEditorLoading: send(),
  updateComment: request(),
  updatePraise: request(),
  nrrDonate: request(),
  updateVisitCount: send(),
}

type Operations = { [Name in keyof typeof table]: ReturnType<(typeof table)[Name]> }

/** The operations that only pass on what they are given. */
export const operations = Object.fromEntries(
  Object.entries(table).map(([name, operation]) => [name, operation(name)]),
) as Operations
