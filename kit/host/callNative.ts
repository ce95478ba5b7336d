import { isInHost, isWeChat } from './env'
import { isScriptUrl } from './links'
import { BridgeReceiver, BridgeSender, SdkLogger } from './messaging'

interface NativeCall<Result> {
  /**
   * Name of the operation. Without a name, no message is sent: `success` only listens for the event
   * `callbackActionName`.
   */
  actionName?: string
  parameters?: object
  /** Name that the host gives to its response. By default, a random id. */
  callbackActionName?: string
  success?: (result: Result) => void
  /** `false` keeps `success` registered after its first call. */
  remove?: boolean
  /** Called in WeChat, where there is no host. */
  wx?: () => void
  /** Called in other browsers, where there is no host. Also called in WeChat if `wx` is missing. */
  normalBrowser?: () => void
}

/** Returns an operation's name as the host knows it: "qvGetUserInfo" for "getUserInfo". */
export function toNativeName(operationName: string) {
  const name = operationName.trim()
  return name && `qv${name.charAt(0).toUpperCase()}${name.slice(1)}`
}

/** Milliseconds within which two taps are a double tap. */
const DOUBLE_TAP_TIME = 500
let lastTarget = ''
let lastOpenTime = -DOUBLE_TAP_TIME

/**
 * Calls `open`, but ignores the second tap of a double tap, which would open a second window.
 *
 * @param target identifies what is opened, e.g. by its URL. Any JSON value. Two quick taps are a double tap
 * only if their targets are equal.
 */
export function openOnce(target: unknown, open: () => void) {
  const now = performance.now()
  const targetJson = JSON.stringify(target)
  if (targetJson === lastTarget && now - lastOpenTime < DOUBLE_TAP_TIME) return
  lastTarget = targetJson
  lastOpenTime = now
  open()
}

/**
 * Sends a message to the host and registers `success` for the response. Outside the host it runs `wx`
 * or `normalBrowser` instead. Does nothing if `parameters.url` would run a script.
 */
export function callNative<Result>(call: NativeCall<Result>) {
  const { actionName = '', parameters, callbackActionName, success, remove } = call
  if (parameters && 'url' in parameters && isScriptUrl(String(parameters.url))) {
    return SdkLogger.print('Refused to open a script:', actionName)
  }
  if (!isInHost()) return (isWeChat() && call.wx ? call.wx : call.normalBrowser)?.()

  const receiver = BridgeReceiver.getInstance()
  const callbackName = receiver.subscribeAction({ actionName: callbackActionName, success, remove })
  const nativeName = toNativeName(actionName)
  if (nativeName) BridgeSender.getInstance().JSCallNative(nativeName, parameters, callbackName)
}

/**
 * Turns a call with a callback into a promise.
 *
 * @param timeout milliseconds after which the promise rejects. By default it may stay pending for
 * ever, as the host doesn't respond to every call.
 * @example
 * const info = await promisify((success) => qv.getSystemInfo({ success }))
 */
export const promisify = <Result>(
  call: (callback: (result: Result) => void) => void,
  timeout?: number,
) =>
  new Promise<Result>((resolve, reject) => {
    if (timeout !== undefined) {
      setTimeout(() => reject(new Error('No answer from the host')), timeout)
    }
    call(resolve)
  })

/**
 * Calls `request`, and once more if there is no response within two seconds, because messages to the host
 * can get lost. Settles with the first response.
 */
export const retryIfSilent = <Result>(request: () => Promise<Result>) =>
  new Promise<Result>((resolve, reject) => {
    const retry = setTimeout(() => request().then(resolve, reject), 2000)
    request()
      .finally(() => clearTimeout(retry))
      .then(resolve, reject)
  })

/**
 * Thrown if data that only the host has is missing, mostly because the host didn't respond in time.
 *
 * Create this error only when it's thrown. An error that is created at startup costs slow phones 40 ms,
 * since the browser parses the whole script again for the stack trace.
 */
export class HostTimeoutError extends Error {
  override message = 'The host does not answer'
}

const delay = (milliseconds: number) =>
  new Promise<void>((resolve) => setTimeout(resolve, milliseconds))

/** Settles like `response`, but rejects with a `HostTimeoutError` after ten seconds. */
export const withHostTimeout = <Result>(response: Promise<Result>) =>
  Promise.race([
    response,
    delay(10_000).then(() => {
      throw new HostTimeoutError()
    }),
  ])

/** Settles like `promise`, but resolves after three seconds at the latest. */
export const waitBriefly = (promise: Promise<unknown>) => Promise.race([promise, delay(3000)])
