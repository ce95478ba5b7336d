import { aesDecrypt, aesEncrypt } from '../crypto/aes'
import { tryParseJson } from '../utils/json'

interface CipherInput<T> {
  data: T
  /** Key; empty takes that of login parameters. */
  keyStr?: string
  ivStr?: string
  /** Digits of the time, appended to the key. */
  timeStr?: string
}

/** Enciphers a text, or a record as its JSON text. */
export function encrypt({ data, keyStr, ivStr, timeStr = '' }: CipherInput<string | object>) {
  const text = typeof data === 'string' ? data : JSON.stringify(data)
  const key = (keyStr || import.meta.env.VITE_PARAMS_KEY) + timeStr
  return aesEncrypt(text, key, ivStr || import.meta.env.VITE_PARAMS_OFFSET)
}

/** Deciphers an answer, by a key of its own unless `keyStr` is given; JSON text comes back parsed. */
export function decrypt({
  data,
  keyStr = import.meta.env.VITE_CLOUD_ANSWER_KEY,
  ivStr = import.meta.env.VITE_PARAMS_OFFSET,
  timeStr = '',
}: CipherInput<string>): unknown {
  const text = aesDecrypt(data, (keyStr || import.meta.env.VITE_PARAMS_KEY) + timeStr, ivStr)
  return tryParseJson(text) ?? text
}
