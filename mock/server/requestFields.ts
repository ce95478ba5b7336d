import type { Fields } from '../fields.ts'
import { Refusal, type Call, type Handler } from './server.ts'
import { signed } from './signature.ts'

/** What a call asks, wherever that travels. */
export const asked = ({ query, form, json }: Call): Fields => ({ ...query, ...form, ...json })

/** Id of the reader who is logged in; empty for nobody. */
export const readerOf = (call: Call) => String(asked(call).userId ?? '')

/** Who praises: a reader, or just somebody's phone. */
export const praiserOf = (call: Call) => readerOf(call) || String(asked(call).appId)

/** Answers a call that has all the named fields, be they empty; blanks separate the names. */
export const needs =
  (names: string, handler: Handler): Handler =>
  (call) => {
    const missing = names.split(' ').find((name) => !(name in asked(call)))
    return missing ? new Refusal(`缺少参数 ${missing}`) : handler(call)
  }

/** Answers a signed call that has all the named fields. */
export const signedWith = (names: string, handler: Handler) => signed(needs(names, handler))

/** Answers only somebody who is logged in. */
export const personal =
  (handler: Handler): Handler =>
  (call) =>
    readerOf(call) ? handler(call) : new Refusal('请先登录')
