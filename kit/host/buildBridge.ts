import { callNative, toNativeName } from './callNative'
import { initClientFont } from './clientFont'
import { openConsole } from './debugConsole'
import { isInHost } from './env'
import { BridgeReceiver } from './messaging'
import type { MiniProgramCall } from './miniProgram'
import { operations, type WithSuccess, type AnyOptions } from './operations'
import type { CustomMethodResult, HostEventData, HostLocation, MiniProgramInfo } from './types'
import { getTicketInfo, getUserInfo, type UserInfoOptions } from './userInfo'
import type { PreviewImageOptions, ProfileOptions, ScanOptions, WeChatConfig } from './weChat'

declare global {
  interface Window {
    /** Data about the mini program that contains the page. */
    dulvoInfo?: { initData?: { code?: string }; shareCustomData?: object }
  }
}

/** Options of the few operations whose callback is named `complete`. */
interface WithComplete<Result = unknown> {
  complete?: (result: Result) => void
}

// Few apps use these modules, so they are loaded only when they are needed.
const loadWeChat = () => import('./weChat')
const loadMiniProgram = () => import('./miniProgram')

/**
 * Creates an object with all operations of the host.
 *
 * @param supportsWeChat whether some operations also work in WeChat and in browsers
 */
export function buildBridge(supportsWeChat: boolean) {
  /**
   * Returns the option `wx` for `callNative`: a function that loads the module for WeChat and calls `run`
   * with it. Returns `undefined` without `supportsWeChat`.
   */
  const inWeChat = (run: (weChat: Awaited<ReturnType<typeof loadWeChat>>) => unknown) =>
    supportsWeChat
      ? () => {
          loadWeChat().then(run)
        }
      : undefined

  return {
    ...operations,

    isMediaConvergenceVelmorApp: isInHost,
    isApp: isInHost,

    /** Asks the host whether it supports an operation. */
    canIUse: ({ complete, ...options }: { name: string } & WithComplete) =>
      callNative({
        actionName: 'canIUse',
        parameters: { ...options, name: toNativeName(options.name) },
        success: complete,
      }),

    /** With `supportsWeChat`, sets up WeChat's JS-SDK. Otherwise calls the host. */
    config: (options?: WeChatConfig) =>
      callNative(
        supportsWeChat
          ? { wx: inWeChat((weChat) => weChat.config(options)) }
          : { actionName: 'config' },
      ),

    loadVConsole: () => {
      openConsole()
    },

    initClientFont,

    getUserInfo: (options: UserInfoOptions = {}) =>
      getUserInfo(
        options,
        inWeChat((weChat) => weChat.getUserInfo(options)),
      ),

    getTicketInfo,

    getUserProfile: (options: ProfileOptions = {}) =>
      callNative({
        actionName: 'getUserProfile',
        parameters: { code: getMiniProgramId(), ...options, range: options.range ?? ['ACCOUNT'] },
        success: options.success,
        wx: inWeChat((weChat) => weChat.getUserProfile(options)),
      }),

    faceAuthCYX: (options: WithSuccess<object>) => {
      import('./faceAuth').then(({ faceAuthCYX }) => faceAuthCYX(options))
    },

    openMiniApp: (options: AnyOptions & { type?: number } = {}) =>
      callNative({
        actionName: 'openMiniApp',
        parameters: { ...options, type: options.type ?? 2 },
      }),

    stopUnload: ({ complete, ...parameters }: WithComplete = {}) =>
      callNative({ actionName: 'stopUnload', parameters, success: complete }),

    getMiniProgramInfo: ({ success }: WithSuccess<MiniProgramInfo>) =>
      callNative({
        actionName: 'getMiniProgramInfo',
        parameters: { code: getMiniProgramId() },
        success,
      }),

    initDulvo: (initData: { code?: string }) => {
      window.dulvoInfo = { ...window.dulvoInfo, initData }
    },
    updateDulvoShareCustomData: (data: object) => {
      loadMiniProgram().then((miniProgram) => miniProgram.updateDulvoShareCustomData(data))
    },
    getDulvoShareCustomData: (options: WithSuccess<object>) => {
      loadMiniProgram().then((miniProgram) => miniProgram.getDulvoShareCustomData(options))
    },
    shareDulvo: () => {
      loadMiniProgram().then((miniProgram) => miniProgram.shareDulvo())
    },
    execWgtUniMethod: (request: MiniProgramCall) => {
      loadMiniProgram().then((miniProgram) => miniProgram.execWgtUniMethod(request))
    },

    previewImage: (parameters: PreviewImageOptions) =>
      callNative({
        actionName: 'previewImage',
        parameters,
        wx: inWeChat((weChat) => weChat.previewImage(parameters)),
      }),

    scanQRCode: (parameters: ScanOptions) =>
      callNative({
        actionName: 'scanQRCode',
        parameters,
        success: parameters.success,
        wx: inWeChat((weChat) => weChat.scanQRCode(parameters)),
      }),

    getLocation: ({ success }: WithSuccess<HostLocation> = {}) =>
      callNative({
        actionName: 'getLocation',
        success,
        wx: inWeChat((weChat) => weChat.getLocation({ success })),
        normalBrowser: supportsWeChat
          ? () =>
              navigator.geolocation.getCurrentPosition(({ coords: { latitude, longitude } }) =>
                success?.({ latitude, longitude }),
              )
          : undefined,
      }),

    /** Starts a voice recording. `success` is called once, at the next event `onVoicePlayEnd`. */
    startRecord: (parameters: WithSuccess<unknown> = {}) =>
      callNative({
        actionName: 'startRecord',
        parameters,
        callbackActionName: 'onVoicePlayEnd',
        success: parameters.success,
      }),

    onVoicePlayEnd: ({ complete }: WithComplete = {}) => listen('onVoicePlayEnd', complete),

    onNewspaperStatusChange: ({ complete }: WithComplete<{ broadcastStatus: number }>) =>
      listen('onNewspaperStatusChange', complete),

    /** Calls an operation of the host for which this object has no method. */
    execCustomMethod: <Name extends string, Result = CustomMethodResult<Name>>(
      name: Name,
      parameters?: AnyOptions & WithSuccess<Result>,
    ) => callNative({ actionName: name, parameters, success: parameters?.success }),

    /** Listens for an event of the host. Replaces the earlier listener for the same event. */
    addEventListener: <Name extends string, Data = HostEventData<Name>>(
      name: Name,
      callback: (data: Data) => void,
    ) => listen(name, callback),

    removeEventListener: (actionName: string, callback?: (data: never) => void) =>
      BridgeReceiver.getInstance().removeActionCallback({ actionName, callback }),
  }
}

const getMiniProgramId = () => window.dulvoInfo?.initData?.code

const listen = <Data>(callbackActionName: string, success?: (data: Data) => void) =>
  callNative({ callbackActionName, success, remove: false })
