import { createHash } from 'node:crypto'
import { editionOf, type Edition } from '../editions.ts'
import type { Fields } from '../fields.ts'
import { settings } from '../settings.ts'
import { Refusal, type Handler } from './server.ts'

/** How long after signing a call may still come in. */
const FRESH = 10 * 60_000

/** The text by which a value is sorted and digested. */
function textOf(value: unknown): string {
  if (value == null) return ''
  if (Array.isArray(value)) return value.map(textOf).join(',')
  return typeof value === 'object' ? '[object Object]' : String(value)
}

const isFile = (value: unknown) => [value].flat()[0] instanceof Blob

/**
 * The digest that signed fields must carry: of their values and the secret, sorted by UTF-16 unit
 * and joined. Names take no part, nor do files.
 */
export function signatureOf(fields: Fields, secret: string) {
  const texts = Object.entries(fields)
    .filter(([name, value]) => name !== 'signature' && !isFile(value))
    .map(([, value]) => textOf(value))
  return createHash('md5')
    .update([...texts, secret].sort().join(''))
    .digest('hex')
}

type Secret = 'clientSign' | 'apiSign'

/** Sites of other makers' apps, which take part in lives here. */
const partners = Object.keys(settings).flatMap((name) =>
  name.startsWith('VITE_MEDIA_ID_') && settings[name] ? settings[name] : [],
)

function faultOf(fields: Fields, site: Edition | undefined, secrets: Secret[]) {
  const edition = partners.includes(String(fields.siteId)) ? site : editionOf(fields.siteId)
  if (!edition || (site && site !== edition)) return '站点不存在'
  const right = secrets.map((secret) => signatureOf(fields, edition[secret]))
  if (!right.includes(String(fields.signature))) return '签名错误'
  const age = Math.abs(Date.now() - Number(fields.currentTimeMillis))
  if (!(age < FRESH)) return '请求已过期'
}

const hasSignature = (fields: Fields) => 'signature' in fields

/**
 * Lets a call through when its body, or its query where there is no body, is signed with one of the
 * site's secrets. The centre's own web pages know no client sign: where that would do, they are let
 * in without.
 */
export const signed =
  (handler: Handler, secrets: Secret[] = ['clientSign', 'apiSign']): Handler =>
  (call) => {
    const { query, form, json, headers } = call
    const body = { ...form, ...json }
    const isOwnPage = headers.referer?.startsWith(`http://${headers.host}/`)
    const isFree = isOwnPage && secrets.includes('clientSign')
    if (!isFree && !hasSignature(Object.keys(body).length ? body : query)) {
      return new Refusal('缺少签名')
    }
    const sent = [query, body].filter(hasSignature)
    const fault = sent.map((fields) => faultOf(fields, call.site, secrets)).find(Boolean)
    return fault ? new Refusal(fault) : handler(call)
  }
