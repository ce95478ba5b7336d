import { md5 as hash } from '@noble/hashes/legacy.js'
import { bytesToHex } from '@noble/hashes/utils.js'

/** Returns the MD5 hash of a text as 32 lower-case hexadecimal digits. */
export function md5(text: string): string {
  return bytesToHex(hash(new TextEncoder().encode(text)))
}

/**
 * Returns the signature of a request: the MD5 hash of all values, sorted as strings and joined. `null` and
 * `undefined` are left out. The items of an array are joined by commas.
 *
 * @param values values of the request's parameters, and usually a secret that the server also knows
 */
export function hashValues(values: unknown[]): string {
  return md5([...values].sort().join(''))
}
