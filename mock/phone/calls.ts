import { withNulls } from '../server/nullFields'
import { log, tell } from './log'
import { methods } from './methods'
import { callBack, nameOf, type Page } from './pages'
import { onChange, state } from './state'

/** Reads what a page sends; only what a host app would understand passes. */
function read(text: unknown) {
  if (typeof text !== 'string') throw new Error('消息不是文本')
  const { actionName, parameters, callbackActionName, ...rest } = JSON.parse(text)
  if (!/^qv[A-Z]\w*$/.test(actionName)) throw new Error(`不认识的 actionName：${actionName}`)
  if (Object.prototype.toString.call(parameters) !== '[object Object]') {
    throw new Error('parameters 不是对象')
  }
  if (!['string', 'undefined'].includes(typeof callbackActionName)) {
    throw new Error('callbackActionName 不是文本')
  }
  const unknown = Object.keys(rest)
  if (unknown.length) throw new Error(`多余的成员：${unknown}`)
  return {
    action: actionName[2].toLowerCase() + actionName.slice(3),
    parameters: parameters as object,
    callback: callbackActionName as string | undefined,
  }
}

/** Settles when the host app answers again: it was slow then, not dead. */
const speaking = () => new Promise<void>((done) => onChange(() => state.silent === true || done()))

/** What each page, until it is loaded anew, has asked before. */
const asked = new WeakMap<Document, Set<string>>()

function isFirst({ document }: Page, action: string) {
  const before = asked.get(document) ?? new Set()
  asked.set(document, before)
  return !before.has(action) && !!before.add(action)
}

/** Host apps write null for what they don't know, but give a page's own fields back as they were. */
const asHost = (action: string, answer: unknown) =>
  action === 'getApiPublicUnParams' ? answer : withNulls(answer)

/** Answers that stand in place of what the host app knows, by the action's name. */
export const spoiled = new Map<string, unknown>()

/** Does what a page asks for; the answer goes back on a later turn. */
export async function hear(page: Page, text: unknown) {
  const window = nameOf(page)
  let call: ReturnType<typeof read>
  try {
    call = read(text)
  } catch (error) {
    const remark = `${(error as Error).message}：${text}`
    log({ kind: 'nonsense', window, action: '', parameters: {}, remark, isFault: true })
    return
  }

  const { action, parameters, callback } = call
  const entry = log({ kind: 'call', window, action, parameters })
  const { document } = page
  const remark = (remark: string, isFault = false) =>
    tell(Object.assign(entry, { remark, isFault }))
  const method = Object.hasOwn(methods, action) ? methods[action] : undefined
  if (!method) return remark(callback ? '手机不认识，页面在等回答' : '仅记录')

  try {
    const known = await method(parameters as never, page)
    const answer = spoiled.has(action) ? spoiled.get(action) : known
    if (!callback) return
    if (answer === undefined) return remark('没有回答，页面还在等')
    if (state.silent === 'first' && isFirst(page, action)) {
      return remark('客户端没有回答第一次，等页面再问')
    }
    if (state.silent === true) {
      remark('客户端沉默，还没有回答')
      await speaking()
      remark('')
    }
    if (!document.defaultView) return remark('页面已离开')
    if (!callBack(page, callback, asHost(action, answer)))
      return remark(`没有人在等 ${callback}`, true)
    tell(Object.assign(entry, { answer }))
  } catch (error) {
    remark((error as Error).message, true)
  }
}
