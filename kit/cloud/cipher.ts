import { aesDecrypt, aesEncrypt } from '../crypto/aes'
import { tryParseJson } from '../utils/json'

interface CipherOptions<Data> {
  data: Data
  /** AES key. '' stands for `VITE_PARAMS_KEY`. */
  keyStr?: string
  /** AES initialization vector. */
  ivStr?: string
  /** Digits of the current time, which are appended to the key. */
  timeStr?: string
}

/** Encrypts a text, or an object as JSON. The default key is `VITE_PARAMS_KEY`. */
export function encrypt({ data, keyStr, ivStr, timeStr = '' }: CipherOptions<string | object>) {
  const text = typeof data === 'string' ? data : JSON.stringify(data)
  const key = (keyStr || import.meta.env.VITE_PARAMS_KEY) + timeStr
  return aesEncrypt(text, key, ivStr || import.meta.env.VITE_PARAMS_OFFSET)
}

/** Decrypts a text, and parses it if it is JSON. The default key is `VITE_CLOUD_ANSWER_KEY`. */
export function decrypt({
  data,
  keyStr = import.meta.env.VITE_CLOUD_ANSWER_KEY,
  ivStr = import.meta.env.VITE_PARAMS_OFFSET,
  timeStr = '',
}: CipherOptions<string>): unknown {
  const text = aesDecrypt(data, (keyStr || import.meta.env.VITE_PARAMS_KEY) + timeStr, ivStr)
  return tryParseJson(text) ?? text
}
