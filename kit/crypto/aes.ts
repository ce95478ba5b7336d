import { cbc } from '@noble/ciphers/aes.js'

const encode = (text: string) => new TextEncoder().encode(text)

/**
 * Encrypts a text with AES-CBC. Returns Base64.
 *
 * @param key 16, 24 or 32 bytes
 * @param iv initialization vector, 16 bytes
 */
export function aesEncrypt(text: string, key: string, iv: string): string {
  const bytes = cbc(encode(key), encode(iv)).encrypt(encode(text))
  return btoa(Array.from(bytes, (byte) => String.fromCharCode(byte)).join(''))
}

/** Decrypts the result of `aesEncrypt`. If the key is wrong, throws or, in rare cases, returns nonsense. */
export function aesDecrypt(base64: string, key: string, iv: string): string {
  const bytes = Uint8Array.from(atob(base64), (char) => char.charCodeAt(0))
  return new TextDecoder().decode(cbc(encode(key), encode(iv)).decrypt(bytes))
}
