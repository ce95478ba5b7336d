import { md5 as hash } from '@noble/hashes/legacy.js'
import { bytesToHex } from '@noble/hashes/utils.js'

/** The MD5 digest of a text, as 32 lower-case hexadecimal digits. */
export function md5(text: string): string {
  return bytesToHex(hash(new TextEncoder().encode(text)))
}

/**
 * What the servers check requests by: the values sorted as texts, joined and digested. An absent
 * value and null add nothing, a list adds its elements with commas between them.
 */
export function digest(values: unknown[]): string {
  return md5([...values].sort().join(''))
}
