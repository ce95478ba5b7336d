import { aesDecrypt, aesEncrypt } from '../crypto/aes'
import { tryParseJson } from '../utils/json'

interface CipherOptions<Data> {
  data: Data
  /** AES key. '' stands for the key of login parameters. */
  keyStr?: string
  /** AES initialization vector. */
  ivStr?: string
  /** Digits of the current time, which are appended to the key. */
  timeStr?: string
}

/** Encrypts a text, or an object as JSON. By default, uses the key of login parameters. */
export function encrypt({ data, keyStr, ivStr, timeStr = '' }: CipherOptions<string | object>) {
  const text = typeof data === 'string' ? data : JSON.stringify(data)
  const key = (keyStr || import.meta.env.VITE_PARAMS_KEY) + timeStr
  return aesEncrypt(text, key, ivStr || import.meta.env.VITE_PARAMS_OFFSET)
}

/** Decrypts a text, and parses it if it is JSON. By default, uses the key of server responses. */
export function decrypt({
  data,
  keyStr = import.meta.env.VITE_CLOUD_ANSWER_KEY,
  ivStr = import.meta.env.VITE_PARAMS_OFFSET,
  timeStr = '',
}: CipherOptions<string>): unknown {
  const text = aesDecrypt(data, (keyStr || import.meta.env.VITE_PARAMS_KEY) + timeStr, ivStr)
  return tryParseJson(text) ?? text
}
