import { createHash } from 'node:crypto'
import { Refusal, type Handler } from './centre.ts'
import { editionOf, type Edition } from './editions.ts'
import type { Fields } from './fields.ts'

/** How long after signing a call may still come in. */
const FRESH = 10 * 60_000

/** The text by which a value is sorted and digested. */
function textOf(value: unknown): string {
  if (value == null) return ''
  if (Array.isArray(value)) return value.map(textOf).join(',')
  return typeof value === 'object' ? '[object Object]' : String(value)
}

/**
 * The digest that signed fields must carry: of their values and the secret, sorted by UTF-16 unit
 * and joined. Names take no part, nor do files.
 */
export function signatureOf(fields: Fields, secret: string) {
  const texts = Object.entries(fields)
    .filter(([name, value]) => name !== 'signature' && !(value instanceof Blob))
    .map(([, value]) => textOf(value))
  return createHash('md5')
    .update([...texts, secret].sort().join(''))
    .digest('hex')
}

type Secret = 'clientSign' | 'apiSign'

function faultOf(fields: Fields, site: Edition | undefined, secrets: Secret[]) {
  const edition = editionOf(fields.siteId)
  if (!edition || (site && site !== edition)) return '站点不存在'
  const right = secrets.map((secret) => signatureOf(fields, edition[secret]))
  if (!right.includes(String(fields.signature))) return '签名错误'
  const age = Math.abs(Date.now() - Number(fields.currentTimeMillis))
  if (!(age < FRESH)) return '请求已过期'
}

/**
 * Lets a call through when its fields are signed with one of the site's secrets. The centre's own
 * web pages hold none: coming from the same origin, they are let in without.
 */
export const signed =
  (handler: Handler, secrets: Secret[] = ['clientSign', 'apiSign']): Handler =>
  (call) => {
    const sent = [call.query, call.form, call.json].filter((fields) => 'signature' in fields)
    const isOwnPage = call.headers.referer?.startsWith(`http://${call.headers.host}/`)
    if (!sent.length && !isOwnPage) return new Refusal('缺少签名')

    const fault = sent.map((fields) => faultOf(fields, call.site, secrets)).find(Boolean)
    return fault ? new Refusal(fault) : handler(call)
  }
