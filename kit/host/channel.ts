import { removeNulls } from '../utils/json'

/** What the page tells the host. */
export interface BridgeMessage {
  actionName: string
  parameters: object
  /** Name under which the page expects the answer. */
  callbackActionName?: string
}

type Callback = (answer: never) => void

interface Registration<T> {
  /** A fixed name, such as that of an event; a fresh one when absent. */
  actionName?: string
  success?: (answer: T) => void
  /** False keeps the callback after its first answer. */
  remove?: boolean
}

/** The page's side of the bridge, which the host reaches through a member of the page. */
interface Registry {
  nativeCallJS(call: { actionName?: string; parameters?: unknown }): void
  actionCallback: Record<string, Callback>
  /** Names in `actionCallback` that are dropped at their first answer. */
  needRemoveList: string[]
}

const page = window as unknown as Record<string, unknown>

/** Writes to the console during development only, and never what an answer or a message holds. */
export const SdkLogger = {
  debug: import.meta.env.MODE === 'development',
  print: (text: string, name = '') => {
    if (SdkLogger.debug) console.warn('【velmor-sdk】', text, name)
  },
}

/** Hands the host's answers and events to the callbacks that wait for them. */
export class BridgeReceiver {
  private static receivers: Record<string, BridgeReceiver> = {}

  /** The receiver behind a member of the page; the first call puts that member in place. */
  static getInstance(member = 'qvWebJSBridge') {
    return (this.receivers[member] ??= new BridgeReceiver(member))
  }

  private constructor(private member: string) {
    const registry: Registry = {
      nativeCallJS: (call) => this.nativeCallJS(call),
      actionCallback: Object.create(null),
      needRemoveList: [],
    }
    page[member] = registry
  }

  private get registry() {
    return page[this.member] as Registry
  }

  nativeCallJS({ actionName, parameters }: Parameters<Registry['nativeCallJS']>[0]) {
    SdkLogger.print('nativeCallJS接收：', actionName)
    if (!actionName) return SdkLogger.print('actionName 不存在，请检查')
    const callback = this.registry.actionCallback[actionName]
    if (!callback) return
    // Dropped before it runs: the callback may register anew under the same name.
    if (this.registry.needRemoveList.includes(actionName)) this.drop(actionName)
    callback(removeNulls(parameters) as never)
  }

  /** Gives back the name under which the host answers, if there is anyone to answer. */
  subscribeAction<T>({ actionName, success, remove }: Registration<T>) {
    if (!success) return
    const name = actionName || this.generateUUID()
    this.drop(name)
    this.registry.actionCallback[name] = success
    if (remove !== false) this.registry.needRemoveList.push(name)
    SdkLogger.print('已注册订阅方法：', name)
    return name
  }

  /** Drops the callback of a name; given a callback, only when it is that very one. */
  removeActionCallback({ actionName, callback }: { actionName: string; callback?: Callback }) {
    if (callback && this.registry.actionCallback[actionName] !== callback) return
    this.drop(actionName)
  }

  private drop(name: string) {
    const { actionCallback, needRemoveList } = this.registry
    delete actionCallback[name]
    const mark = needRemoveList.indexOf(name)
    if (mark >= 0) needRemoveList.splice(mark, 1)
  }

  generateUUID() {
    let seed = Date.now() + performance.now()
    return 'xxxxxxxx-xxxx-4xxx-yxxx-xxxxxxxxxxxx'.replace(/[xy]/g, (place) => {
      const digit = Math.trunc((seed + Math.random() * 16) % 16)
      seed = Math.floor(seed / 16)
      return (place === 'x' ? digit : (digit & 3) | 8).toString(16)
    })
  }
}

/** Sends messages to the object that the host put on the page. */
export class BridgeSender {
  private static senders: Record<string, BridgeSender> = {}

  static getInstance(member = 'qvAppJSBridge') {
    return (this.senders[member] ??= new BridgeSender(member))
  }

  private constructor(private member: string) {}

  JSCallNative(actionName: string, parameters: object = {}, callbackActionName?: string) {
    const host = page[this.member] as { JSCallNative?(message: string): void } | undefined
    const message: BridgeMessage = { actionName, parameters, callbackActionName }
    SdkLogger.print('JSCallNative：', actionName)
    if (!host?.JSCallNative) return SdkLogger.print('JSCallNative 未定义')
    host.JSCallNative(JSON.stringify(message))
  }
}
