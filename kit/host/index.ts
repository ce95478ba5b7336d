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
} from './call'
export { BridgeReceiver, BridgeSender, SdkLogger } from './channel'

export type QvBridge = ReturnType<typeof buildBridge>

declare global {
  interface Window {
    qv?: QvBridge
  }
}

interface BridgeOptions {
  /**
   * Lets WeChat and the browser answer where there is no host. `config` then prepares WeChat's
   * interface; without it, it speaks to the host.
   */
  weChat?: boolean
  /** Makes the bridge the page's global `qv`. */
  publish?: boolean
  /** Where the global `qv` lies. */
  host?: Pick<Window, 'qv'>
}

/** The phone, as an app speaks to it; a bridge that stands on the page already is used. */
export function createBridge({
  weChat = false,
  publish = false,
  host = window,
}: BridgeOptions = {}): QvBridge {
  if (host.qv) return host.qv
  const qv = buildBridge(weChat)
  if (publish) host.qv = qv
  return qv
}
