import { createHash } from 'node:crypto'
import { findEdition, type Edition } from '../editions.ts'
import { settings } from '../settings.ts'
import type { Fields } from './requestBody.ts'
import { Rejection, type Handler } from './server.ts'

/** Time for which a signature is valid, in ms. */
const MAX_AGE = 10 * 60_000

/** Converts a value to the text that is signed, in the same way as `Array.prototype.join`. */
function toText(value: unknown): string {
  if (value == null) return ''
  if (Array.isArray(value)) return value.map(toText).join(',')
  return typeof value === 'object' ? '[object Object]' : String(value)
}

const isFile = (value: unknown) => [value].flat()[0] instanceof Blob

/**
 * Returns the signature of a request. It is the MD5 digest of the secret and all values, sorted by UTF-16
 * code unit and joined. Files and an existing `signature` are left out.
 */
export function signatureOf(fields: Fields, secret: string) {
  const texts = Object.entries(fields)
    .filter(([name, value]) => name !== 'signature' && !isFile(value))
    .map(([, value]) => toText(value))
  return createHash('md5')
    .update([...texts, secret].sort().join(''))
    .digest('hex')
}

/** Names of an edition's secrets. */
type Secret = 'clientSign' | 'apiSign'

/**
 * Ids of editions on the media platform. A request can contain such an id as its `siteId`. The server that
 * receives the request then determines the edition, whose secrets must match the signature.
 */
const mediaSiteIds = Object.keys(settings).flatMap((name) =>
  name.startsWith('VITE_MEDIA_ID_') && settings[name] ? settings[name] : [],
)

/**
 * Returns why a signature isn't valid, or `undefined` if it is.
 *
 * @param requestEdition edition whose server received the request. `undefined` for a server that all editions
 * share
 */
function signatureError(fields: Fields, requestEdition: Edition | undefined, secrets: Secret[]) {
  const isMediaSiteId = mediaSiteIds.includes(String(fields.siteId))
  const edition = isMediaSiteId ? requestEdition : findEdition(fields.siteId)
  if (!edition || (requestEdition && requestEdition !== edition)) return '站点不存在'
  const validSignatures = secrets.map((secret) => signatureOf(fields, edition[secret]))
  if (!validSignatures.includes(String(fields.signature))) return '签名错误'
  const age = Math.abs(Date.now() - Number(fields.currentTimeMillis))
  if (!(age < MAX_AGE)) return '请求已过期'
}

const hasSignature = (fields: Fields) => 'signature' in fields

/**
 * Rejects requests without a valid signature. The signature must be in the body, or in the query string if
 * there is no body.
 *
 * Pages outside the host app don't know `clientSign`. Requests of pages from the same server therefore need
 * no signature, unless `secrets` contains only `apiSign`.
 */
export const requireSignature =
  (handler: Handler, secrets: Secret[] = ['clientSign', 'apiSign']): Handler =>
  (request) => {
    const { query, form, json, headers } = request
    const body = { ...form, ...json }
    const isFromOwnPage = headers.referer?.startsWith(`http://${headers.host}/`)
    const isSignatureOptional = isFromOwnPage && secrets.includes('clientSign')
    if (!isSignatureOptional && !hasSignature(Object.keys(body).length ? body : query)) {
      return new Rejection('缺少签名')
    }
    const error = [query, body]
      .filter(hasSignature)
      .map((fields) => signatureError(fields, request.edition, secrets))
      .find(Boolean)
    return error ? new Rejection(error) : handler(request)
  }
