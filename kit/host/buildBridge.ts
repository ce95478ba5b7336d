import { openConsole } from './boot'
import { callNative, nativeName } from './call'
import { BridgeReceiver } from './channel'
import { isInHost } from './env'
import type { UniRequest } from './miniProgram'
import { operations, type Answered, type AnyOptions } from './operations'
import type { CustomAnswer, HostEvent, HostLocation, MiniProgramInfo } from './types'
import { getTicketInfo, getUserInfo, type UserQuery } from './userInfo'
import type { Gallery, ProfileQuery, ScanQuery, WeChatConfig } from './weChat'

declare global {
  interface Window {
    /** What the page and the mini program around it have told each other. */
    dulvoInfo?: { initData?: { code?: string }; shareCustomData?: object }
  }
}

/** Options of the few operations that answer by `complete`. */
interface Completed<Answer = unknown> {
  complete?: (answer: Answer) => void
}

// What few apps use is loaded when it is called.
const weChatRoads = () => import('./weChat')
const miniProgram = () => import('./miniProgram')

/** Every operation. With `weChat`, those that can answer outside the host do. */
export function buildBridge(weChat: boolean) {
  /** The road that an operation takes in WeChat, if the app wants it. */
  const road = (take: (roads: Awaited<ReturnType<typeof weChatRoads>>) => unknown) =>
    weChat
      ? () => {
          weChatRoads().then(take)
        }
      : undefined

  return {
    ...operations,

    isMediaConvergenceVelmorApp: isInHost,
    isApp: isInHost,

    /** Whether the host knows an operation. */
    canIUse: ({ complete, ...options }: { name: string } & Completed) =>
      callNative({
        actionName: 'canIUse',
        parameters: { ...options, name: nativeName(options.name) },
        success: complete,
      }),

    config: (options?: WeChatConfig) =>
      callNative(
        weChat ? { wx: road((roads) => roads.config(options)) } : { actionName: 'config' },
      ),

    loadVConsole: () => {
      openConsole()
    },

    initClientFont: (options?: Answered<{ status: boolean }>) => {
      import('./clientFont').then((font) => font.initClientFont(options))
    },

    getUserInfo: (options: UserQuery = {}) =>
      getUserInfo(
        options,
        road((roads) => roads.getUserInfo(options)),
      ),

    getTicketInfo,

    getUserProfile: (options: ProfileQuery = {}) =>
      callNative({
        actionName: 'getUserProfile',
        parameters: { code: getCode(), ...options, range: options.range ?? ['ACCOUNT'] },
        success: options.success,
        wx: road((roads) => roads.getUserProfile(options)),
      }),

    faceAuthCYX: (options: Answered<object>) => {
      import('./faceAuth').then((face) => face.faceAuthCYX(options))
    },

    openMiniApp: (options: AnyOptions & { type?: number } = {}) =>
      callNative({
        actionName: 'openMiniApp',
        parameters: { ...options, type: options.type ?? 2 },
      }),

    stopUnload: ({ complete, ...parameters }: Completed = {}) =>
      callNative({ actionName: 'stopUnload', parameters, success: complete }),

    getMiniProgramInfo: ({ success }: Answered<MiniProgramInfo>) =>
      callNative({ actionName: 'getMiniProgramInfo', parameters: { code: getCode() }, success }),

    initDulvo: (initData: { code?: string }) => {
      window.dulvoInfo = { ...window.dulvoInfo, initData }
    },
    updateDulvoShareCustomData: (data: object) => {
      miniProgram().then((program) => program.updateDulvoShareCustomData(data))
    },
    getDulvoShareCustomData: (options: Answered<object>) => {
      miniProgram().then((program) => program.getDulvoShareCustomData(options))
    },
    shareDulvo: () => {
      miniProgram().then((program) => program.shareDulvo())
    },
    execWgtUniMethod: (request: UniRequest) => {
      miniProgram().then((program) => program.execWgtUniMethod(request))
    },

    previewImage: (parameters: Gallery) =>
      callNative({
        actionName: 'previewImage',
        parameters,
        wx: road((roads) => roads.previewImage(parameters)),
      }),

    scanQRCode: (parameters: ScanQuery) =>
      callNative({
        actionName: 'scanQRCode',
        parameters,
        success: parameters.success,
        wx: road((roads) => roads.scanQRCode(parameters)),
      }),

    getLocation: ({ success }: Answered<HostLocation> = {}) =>
      callNative({
        actionName: 'getLocation',
        success,
        wx: road((roads) => roads.getLocation({ success })),
        normalBrowser: weChat
          ? () =>
              navigator.geolocation.getCurrentPosition(({ coords: { latitude, longitude } }) =>
                success?.({ latitude, longitude }),
              )
          : undefined,
      }),

    /** The answer comes under the name that `onVoicePlayEnd` listens to. */
    startRecord: (parameters: Answered<unknown> = {}) =>
      callNative({
        actionName: 'startRecord',
        parameters,
        callbackActionName: 'onVoicePlayEnd',
        success: parameters.success,
      }),

    onVoicePlayEnd: ({ complete }: Completed = {}) => listen('onVoicePlayEnd', complete),

    onNewspaperStatusChange: ({ complete }: Completed<{ broadcastStatus: number }>) =>
      listen('onNewspaperStatusChange', complete),

    /** Calls the host by a name that no operation has. */
    execCustomMethod: <Name extends string, Answer = CustomAnswer<Name>>(
      name: Name,
      parameters?: AnyOptions & Answered<Answer>,
    ) => callNative({ actionName: name, parameters, success: parameters?.success }),

    /** There is one listener for each event: a later one replaces it. */
    addEventListener: <Name extends string, Event = HostEvent<Name>>(
      name: Name,
      callback: (event: Event) => void,
    ) => listen(name, callback),

    removeEventListener: (actionName: string, callback?: (event: never) => void) =>
      BridgeReceiver.getInstance().removeActionCallback({ actionName, callback }),
  }
}

const getCode = () => window.dulvoInfo?.initData?.code

const listen = <Event>(callbackActionName: string, success?: (event: Event) => void) =>
  callNative({ callbackActionName, success, remove: false })
