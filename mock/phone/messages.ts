import { withNulls } from '../server/nullFields'
import { addLogEntry, notifyLogListeners } from './log'
import { hostMethods } from './methods'
import { callPage, pagePathOf, type Page } from './pages'
import { onStateChange, state } from './state'

/** Parses a message from a page. Throws if a real host app wouldn't understand it. */
function parseMessage(text: unknown) {
  if (typeof text !== 'string') throw new Error('消息不是文本')
  const { actionName, parameters, callbackActionName, ...otherFields } = JSON.parse(text)
  if (!/^qv[A-Z]\w*$/.test(actionName)) throw new Error(`不认识的 actionName：${actionName}`)
  if (Object.prototype.toString.call(parameters) !== '[object Object]') {
    throw new Error('parameters 不是对象')
  }
  if (!['string', 'undefined'].includes(typeof callbackActionName)) {
    throw new Error('callbackActionName 不是文本')
  }
  const unknownNames = Object.keys(otherFields)
  if (unknownNames.length) throw new Error(`多余的成员：${unknownNames}`)
  return {
    /** Name of the method without the prefix: `getUserInfo` for `qvGetUserInfo`. */
    action: actionName[2].toLowerCase() + actionName.slice(3),
    parameters: parameters as object,
    /** Name under which the page expects the response. `undefined` if the page expects none. */
    callbackName: callbackActionName as string | undefined,
  }
}

/** Resolves when the host app may respond again, see `State.silent`. */
const waitUntilHostResponds = () =>
  new Promise<void>((resolve) =>
    onStateChange(() => {
      if (state.silent !== true) resolve()
    }),
  )

/** Methods that each page has called since it was loaded. */
const calledMethods = new WeakMap<Document, Set<string>>()

/** Returns whether this is the page's first call of a method, and remembers the call. */
function isFirstCall({ document }: Page, action: string) {
  const methods = calledMethods.get(document) ?? new Set()
  calledMethods.set(document, methods)
  const isFirst = !methods.has(action)
  methods.add(action)
  return isFirst
}

/**
 * Replaces empty fields of a response with `null`, as real hosts do. The response of `getApiPublicUnParams`
 * stays as it is, because it contains the page's own data.
 */
const addNullFields = (action: string, response: unknown) =>
  action === 'getApiPublicUnParams' ? response : withNulls(response)

/** Responses for tests, by method name. They replace the methods' own responses. */
export const responseOverrides = new Map<string, unknown>()

/** Milliseconds by which tests delay the responses of methods, by method name. */
export const responseDelays = new Map<string, number>()

/** Runs the method that a page calls, sends the response to the page, and logs both. */
export async function handleMessage(page: Page, text: unknown) {
  const pagePath = pagePathOf(page)
  let call: ReturnType<typeof parseMessage>
  try {
    call = parseMessage(text)
  } catch (error) {
    const note = `${(error as Error).message}：${text}`
    addLogEntry({
      kind: 'invalid',
      page: pagePath,
      action: '',
      parameters: {},
      note,
      isError: true,
    })
    return
  }

  const { action, parameters, callbackName } = call
  const entry = addLogEntry({ kind: 'call', page: pagePath, action, parameters })
  const { document } = page
  function setNote(note: string, isError = false) {
    entry.note = note
    entry.isError = isError
    notifyLogListeners(entry)
  }
  const method = Object.hasOwn(hostMethods, action) ? hostMethods[action] : undefined
  if (!method) {
    setNote(callbackName ? '手机不认识，页面在等回答' : '仅记录')
    return
  }

  try {
    const methodResponse = await method(parameters as never, page)
    const response = responseOverrides.has(action) ? responseOverrides.get(action) : methodResponse
    if (!callbackName) return
    if (response === undefined) {
      setNote('没有回答，页面还在等')
      return
    }
    const delay = responseDelays.get(action)
    if (delay) await new Promise((resolve) => setTimeout(resolve, delay))
    if (state.silent === 'first' && isFirstCall(page, action)) {
      setNote('客户端没有回答第一次，等页面再问')
      return
    }
    if (state.silent === true) {
      setNote('客户端沉默，还没有回答')
      await waitUntilHostResponds()
      setNote('')
    }
    if (!document.defaultView) {
      setNote('页面已离开')
      return
    }
    if (!callPage(page, callbackName, addNullFields(action, response))) {
      setNote(`没有人在等 ${callbackName}`, true)
      return
    }
    entry.response = response
    notifyLogListeners(entry)
  } catch (error) {
    setNote((error as Error).message, true)
  }
}
