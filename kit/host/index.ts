import { buildBridge } from './buildBridge'

export type * from './types'
export {
  promisify,
  callNative,
  withHostTimeout,
  HostTimeoutError,
  retryIfSilent,
  waitBriefly,
  openOnce,
} from './callNative'
export { BridgeReceiver, BridgeSender, SdkLogger } from './messaging'

export type QvBridge = ReturnType<typeof buildBridge>

declare global {
  interface Window {
    qv?: QvBridge
  }
}

interface BridgeOptions {
  /**
   * Makes some operations also work in WeChat and in browsers. `config` then sets up WeChat's JS-SDK
   * instead of calling the host.
   */
  supportsWeChat?: boolean
  /** Also stores the bridge as the global variable `qv`. */
  isGlobal?: boolean
  /** Object that has the global variables. By default, `window`. */
  globals?: Pick<Window, 'qv'>
}

/**
 * Returns an object with all operations of the host app. If the global variable `qv` exists already,
 * returns its value.
 *
 * @example
 * const qv = createBridge()
 * qv.openWindow({ url: 'https://…' })
 */
export function createBridge({
  supportsWeChat = false,
  isGlobal = false,
  globals = window,
}: BridgeOptions = {}): QvBridge {
  if (globals.qv) return globals.qv
  const qv = buildBridge(supportsWeChat)
  if (isGlobal) globals.qv = qv
  return qv
}
