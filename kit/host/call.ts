import { BridgeReceiver, BridgeSender, SdkLogger } from './channel'
import { isInHost, isWeChat } from './env'
import { isScriptUrl } from './links'

interface NativeCall<Answer> {
  /** Without a name nothing is sent: the callback only waits for the host. */
  actionName?: string
  parameters?: object
  /** Fixed name under which the host answers; a fresh one when absent. */
  callbackActionName?: string
  success?: (answer: Answer) => void
  /** False keeps the callback after its first answer. */
  remove?: boolean
  /** Runs instead where there is no host but WeChat. */
  wx?: () => void
  /** Runs instead where there is no host. */
  normalBrowser?: () => void
}

/** How the host names an action; an empty name stays empty. */
export function nativeName(given: string) {
  const name = given.trim()
  return name && `qv${name.charAt(0).toUpperCase()}${name.slice(1)}`
}

const DOUBLE_TAP = 500
let lastOpened = ''
let openedAt = -DOUBLE_TAP

/**
 * The host opens a window each time that it is asked: the second tap of a double tap counts for
 * nothing.
 */
export function openOnce(what: unknown, open: () => void) {
  const now = performance.now()
  const name = JSON.stringify(what)
  if (name === lastOpened && now - openedAt < DOUBLE_TAP) return
  lastOpened = name
  openedAt = now
  open()
}

/** Asks the host, or takes another road where there is none. */
export function callNative<Answer>(call: NativeCall<Answer>) {
  const { actionName = '', parameters, callbackActionName, success, remove } = call
  if (parameters && 'url' in parameters && isScriptUrl(String(parameters.url))) {
    return SdkLogger.print('Refused to open a script:', actionName)
  }
  if (!isInHost()) return (isWeChat() && call.wx ? call.wx : call.normalBrowser)?.()

  const receiver = BridgeReceiver.getInstance()
  const callback = receiver.subscribeAction({ actionName: callbackActionName, success, remove })
  const name = nativeName(actionName)
  if (name) BridgeSender.getInstance().JSCallNative(name, parameters, callback)
}

/**
 * Waits for an answer that comes by callback.
 *
 * @param limit after so many milliseconds the promise rejects; the host may never answer
 */
export const promisify = <T>(call: (done: (answer: T) => void) => void, limit?: number) =>
  new Promise<T>((answered, failed) => {
    if (limit !== undefined) setTimeout(() => failed(new Error('No answer from the host')), limit)
    call(answered)
  })

/** Asks once more when no answer has come for a while: a question may get lost. */
export const retryIfSilent = <T>(question: () => Promise<T>) =>
  new Promise<T>((answered, failed) => {
    const again = setTimeout(() => question().then(answered, failed), 2000)
    question()
      .finally(() => clearTimeout(again))
      .then(answered, failed)
  })

/**
 * Why something fails that only the host could tell. One error for all, made at the start, would cost
 * slow phones 40 ms there: a trace has the browser read the whole script again.
 */
export class HostTimeoutError extends Error {
  override message = 'The host does not answer'
}

const after = (time: number) => new Promise<void>((over) => setTimeout(over, time))

/** Waits for what only the host knows, but not for ever. */
export const withHostTimeout = <Answer>(answer: Promise<Answer>) =>
  Promise.race([
    answer,
    after(10_000).then(() => {
      throw new HostTimeoutError()
    }),
  ])

/** Settles with the work, or without it after three seconds: the host may never answer. */
export const waitBriefly = (work: Promise<unknown>) => Promise.race([work, after(3000)])
