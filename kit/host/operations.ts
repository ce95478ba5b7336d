import { callNative, openOnce } from './callNative'
import { openLink, publishedUrl } from './links'
import type { ChosenImage, ChosenVideo, EncryptedClientSign, SiteInfo, SystemInfo } from './types'

export interface WithSuccess<Result> {
  /** Called once, with the host's response. */
  success?: (result: Result) => void
}

/** Options that are passed to the host unchanged. */
export type AnyOptions = object | { [name: string]: unknown }

/**
 * Parameters of an operation: an object with options. It can be left out if all of `OwnOptions` are
 * optional.
 */
type OperationParameters<OwnOptions, Options = OwnOptions> =
  Partial<OwnOptions> extends OwnOptions ? [options?: Options] : [options: Options]

// The following functions create the operations in `operationFactories`. `actionName` is the operation's
// key in that object. `Result` is the type of the response that the caller's `success` expects. It may be
// more specific than `BaseResult`.

/** Creates an operation that has no options and gets no response. Ignores all arguments. */
const runAction =
  () =>
  (actionName: string) =>
  (..._: unknown[]) =>
    callNative({ actionName })

/** Creates an operation that gets a value from the host and has no options. */
const queryValue =
  <BaseResult = unknown>() =>
  (actionName: string) =>
  <Result extends BaseResult = BaseResult>({ success }: WithSuccess<Result> = {}) =>
    callNative({ actionName, success })

/** Creates an operation that gets an object from the host, or `{}` if the host sends no object. */
const queryRecord =
  <BaseResult extends object>() =>
  (actionName: string) =>
  <Result extends BaseResult = BaseResult>({ success }: WithSuccess<Result> = {}) =>
    callNative<Result>({
      actionName,
      success: success && ((result = {} as Result) => success(result)),
    })

/** Creates an operation that sends its options to the host and gets no response. */
const sendOptions =
  <Options extends object = AnyOptions>() =>
  (actionName: string) =>
  (...[parameters]: OperationParameters<Options>) =>
    callNative({ actionName, parameters })

/** Creates an operation that opens a screen of the host. A double tap opens it only once. */
const openScreen =
  <Options extends object = AnyOptions>() =>
  (actionName: string) =>
  (...[parameters]: OperationParameters<Options>) =>
    openOnce([actionName, parameters], () => callNative({ actionName, parameters }))

/** Creates an operation that sends its options to the host and gets a response. */
const sendRequest =
  <Options extends object = AnyOptions, BaseResult = unknown>() =>
  (actionName: string) =>
  <Result extends BaseResult = BaseResult>(
    ...[parameters]: OperationParameters<Options, Options & WithSuccess<Result>>
  ) =>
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
  /** Maximum number of images that the user can select. */
  count?: number
  type?: number
  allowEditPic?: boolean
  /** Aspect ratio, such as "16:9". */
  cropRatio?: string
  needCircleCrop?: boolean
  circleCropRadius?: number
}

/** A request that the host app sends to a server. Its result is the server's response. */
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
  /** Other form fields. */
  params?: object
  /** Local paths, from `chooseImage` or another picker of the host. */
  files: string[]
  header?: Record<string, string>
  fileType?: string
}

const operationFactories = {
  /** Opens a mini-app, a screen of the host or a web page in a new window. */
  openWindow: (actionName: string) => (parameters: { url: string; pointName?: string }) =>
    openOnce(parameters, () =>
      callNative({
        actionName,
        parameters,
        normalBrowser: () => openLink(publishedUrl(parameters.url)),
      }),
    ),

  getSystemInfo: queryRecord<SystemInfo>(),
  getMenuButtonBoundingClientRect: queryValue<DOMRectReadOnly>(),

  getAppUsToken: queryValue(),
  /** Opens the host's login screen. */
  goLogin: runAction(),
  /** Opens the host's screen for linking a phone number to the account. */
  goBindPhoneNum: runAction(),
  goUcenter: runAction(),
  goRoot: runAction(),

  getClientSign: sendRequest<{ moduleCode?: string }, EncryptedClientSign>(),
  getSiteJson: queryRecord<{ data?: SiteInfo }>(),
  requestApi: sendRequest<ApiRequest>(),

  closeWindow: runAction(),
  webViewGoBack: runAction(),
  /** Opens a URL outside the host app's windows. */
  openOutWindow: openScreen<{ url: string }>(),
  /** Opens a page of a mini-app whose folder is stored on the phone. */
  openLocalPage: openScreen<{ dir: string; souces: string; path: string }>(),
  /** Opens an article on a screen of the host. `data` is the article's record from a news list. */
  openNewsDetail: openScreen<{ data: object }>(),
  openChannel: openScreen<{ alias?: string; id?: number | string; name?: string }>(),
  openClientPage: openScreen<{ type: number | string; data?: unknown }>(),
  openService: openScreen(),
  /** Opens the privacy policy (`type` 0) or the user agreement (`type` 1). */
  openProtocol: sendOptions<{ type: 0 | 1 }>(),
  linkToSubApp: sendOptions(),
  openMiniProgram: openScreen(),
  goMapNavigation: sendOptions<{ latitude: number; longitude: number; coordType: number }>(),
  hideNativeNavigation: sendOptions<{ isShow: boolean }>(),
  /** With `disabled: true`, users can't close the window by swiping back. */
  interactivePopDisabled: sendOptions<{ disabled: boolean }>(),
  closeWebViewBounces: sendOptions<{ bounces: boolean | number }>(),
  touchIntercept: sendOptions(),
  hideProgressBar: runAction(),
  webViewScrollEnabled: sendOptions(),
  showToast: sendOptions(),

  showShareMenu: sendOptions<ShareData>(),
  updateAppMessageShareData: sendOptions<ShareData>(),
  updateTimelineShareData: sendOptions<ShareData>(),
  onMenuShareWechatSession: sendOptions<ShareData>(),
  onMenuShareQQ: sendOptions<ShareData>(),
  onMenuShareQZone: sendOptions<ShareData>(),
  onMenuShareWeibo: sendOptions<ShareData>(),
  onMenuSharePlatform: sendOptions<ShareData>(),
  posterShare: sendOptions(),
  copyShareUrl: runAction(),
  getShareChannel: queryValue(),

  chooseImage: sendRequest<ImageChoice, { list?: ChosenImage[] }>(),
  chooseVideo: sendRequest<AnyOptions, ChosenVideo>(),
  chooseFile: sendRequest(),
  /** Uploads files through the host. The result is the server's response. */
  uploadFile: sendRequest<Upload>(),
  saveImage: sendOptions(),
  processScanResult: sendOptions(),

  playVideo: sendOptions<{ url: string; cover?: string; title?: string }>(),
  playVoice: sendOptions(),
  /** Opens the host's player for portrait videos, starting with the one at `index`. */
  shortVideoPlayList: sendOptions<{ channelId?: number | string; index: number; list: object[] }>(),
  readNewsByVoice: sendOptions<{ id: number | string; title: string; content: string }>(),
  stopRecord: queryValue<{ data: string }>(),
  voiceToText: queryValue(),

  setBrightness: sendRequest(),
  getBrightness: queryValue(),
  vibrateFeedback: sendOptions(),
  createShortCut: sendOptions(),
  makeCall: sendOptions<{ phoneNumber: string; tel: string; mobile?: string; data?: object }>(),
  sendMail: sendOptions(),
  makeMsm: sendOptions(),
  getPasteboardContent: queryValue(),
  checkAppInstalled: sendRequest(),

  getManuscriptStatus: sendRequest(),
  getAdvertChannel: sendRequest(),
  percentErrorCorrect: queryValue(),
  updateClientEditorLoading: sendOptions(),
  updateComment: sendRequest(),
  updatePraise: sendRequest(),
  nrrDonate: sendRequest(),
  updateVisitCount: sendOptions(),
}

type Operations = {
  [Name in keyof typeof operationFactories]: ReturnType<(typeof operationFactories)[Name]>
}

/** Operations that only call the host. `buildBridge` adds operations that need more code. */
export const operations = Object.fromEntries(
  Object.entries(operationFactories).map(([name, createOperation]) => [
    name,
    createOperation(name),
  ]),
) as Operations
