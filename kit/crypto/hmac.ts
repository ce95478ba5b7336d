import { hmac } from '@noble/hashes/hmac.js'
import { sha1 } from '@noble/hashes/legacy.js'

const encode = (text: string) => new TextEncoder().encode(text)

/** Signs a text with HMAC-SHA1. Returns Base64. */
export function hmacSha1(key: string, text: string): string {
  const bytes = hmac(sha1, encode(key), encode(text))
  return btoa(Array.from(bytes, (byte) => String.fromCharCode(byte)).join(''))
}
