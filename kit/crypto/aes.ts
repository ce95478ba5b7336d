import { cbc } from '@noble/ciphers/aes.js'

const encode = (text: string) => new TextEncoder().encode(text)

/** Enciphers a text with AES-CBC; key (16, 24 or 32 bytes) and vector (16) are texts, the result Base64. */
export function aesEncrypt(text: string, key: string, iv: string): string {
  const bytes = cbc(encode(key), encode(iv)).encrypt(encode(text))
  return btoa(Array.from(bytes, (byte) => String.fromCharCode(byte)).join(''))
}

/** Deciphers what `aesEncrypt` gives; fails where the key doesn't fit. */
export function aesDecrypt(base64: string, key: string, iv: string): string {
  const bytes = Uint8Array.from(atob(base64), (char) => char.charCodeAt(0))
  return new TextDecoder().decode(cbc(encode(key), encode(iv)).decrypt(bytes))
}
