import { removeNulls } from '../utils/json'

/** Message from the page to the host. Sent as JSON. */
export interface BridgeMessage {
  actionName: string
  parameters: object
  /** Name that the host must give to its response. */
  callbackActionName?: string
}

type Callback = (result: never) => void

interface Subscription<Result> {
  /** Name of the event or response. By default, a random id. */
  actionName?: string
  success?: (result: Result) => void
  /** `false` keeps the callback after its first call. */
  remove?: boolean
}

/** Object on `window` through which the host calls the page. */
interface Registry {
  nativeCallJS(call: { actionName?: string; parameters?: unknown }): void
  actionCallback: Record<string, Callback>
  /** Names of the callbacks that are called only once and then removed. */
  needRemoveList: string[]
}

const globals = window as unknown as Record<string, unknown>

/** Logs to the console in development. Never pass it the contents of messages. */
export const SdkLogger = {
  debug: import.meta.env.MODE === 'development',
  print: (text: string, name = '') => {
    if (SdkLogger.debug) console.warn('【velmor-sdk】', text, name)
  },
}

/** Passes the host's responses and events to the callbacks that are registered for them. */
export class BridgeReceiver {
  private static receivers: Record<string, BridgeReceiver> = {}

  /**
   * Returns the receiver that the host calls through the global variable with the name `property`. Creates
   * the receiver and the variable at the first call.
   */
  static getInstance(property = 'qvWebJSBridge') {
    this.receivers[property] ??= new BridgeReceiver(property)
    return this.receivers[property]
  }

  private constructor(private property: string) {
    const registry: Registry = {
      nativeCallJS: (call) => this.nativeCallJS(call),
      actionCallback: Object.create(null),
      needRemoveList: [],
    }
    globals[property] = registry
  }

  private get registry() {
    return globals[this.property] as Registry
  }

  nativeCallJS({ actionName, parameters }: Parameters<Registry['nativeCallJS']>[0]) {
    SdkLogger.print('nativeCallJS接收：', actionName)
    if (!actionName) return SdkLogger.print('actionName 不存在，请检查')
    const callback = this.registry.actionCallback[actionName]
    if (!callback) return
    // Remove the callback before calling it, because the callback may register a new one under the same
    // name.
    if (this.registry.needRemoveList.includes(actionName)) this.removeCallback(actionName)
    callback(removeNulls(parameters) as never)
  }

  /**
   * Registers the callback `success`, which replaces an earlier callback of the same name. Returns the
   * name, or `undefined` if `success` is missing.
   */
  subscribeAction<Result>({ actionName, success, remove }: Subscription<Result>) {
    if (!success) return
    const name = actionName || this.generateUUID()
    this.removeCallback(name)
    this.registry.actionCallback[name] = success
    if (remove !== false) this.registry.needRemoveList.push(name)
    SdkLogger.print('已注册订阅方法：', name)
    return name
  }

  /**
   * Removes the callback with the name `actionName`. If `callback` is given, a different callback with that
   * name isn't removed.
   */
  removeActionCallback({ actionName, callback }: { actionName: string; callback?: Callback }) {
    if (callback && this.registry.actionCallback[actionName] !== callback) return
    this.removeCallback(actionName)
  }

  private removeCallback(name: string) {
    const { actionCallback, needRemoveList } = this.registry
    delete actionCallback[name]
    const index = needRemoveList.indexOf(name)
    if (index >= 0) needRemoveList.splice(index, 1)
  }

  generateUUID() {
    let seed = Date.now() + performance.now()
    return 'xxxxxxxx-xxxx-4xxx-yxxx-xxxxxxxxxxxx'.replace(/[xy]/g, (placeholder) => {
      const digit = Math.trunc((seed + Math.random() * 16) % 16)
      seed = Math.floor(seed / 16)
      return (placeholder === 'x' ? digit : (digit & 3) | 8).toString(16)
    })
  }
}

/** Sends messages to the object that the host adds to `window`. */
export class BridgeSender {
  private static senders: Record<string, BridgeSender> = {}

  static getInstance(property = 'qvAppJSBridge') {
    this.senders[property] ??= new BridgeSender(property)
    return this.senders[property]
  }

  private constructor(private property: string) {}

  JSCallNative(actionName: string, parameters: object = {}, callbackActionName?: string) {
    const host = globals[this.property] as { JSCallNative?(message: string): void } | undefined
    const message: BridgeMessage = { actionName, parameters, callbackActionName }
    SdkLogger.print('JSCallNative：', actionName)
    if (!host?.JSCallNative) return SdkLogger.print('JSCallNative 未定义')
    host.JSCallNative(JSON.stringify(message))
  }
}
