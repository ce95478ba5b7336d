import { parseJson } from './json'

/** How a value that is no text is kept; a text that looks like this is kept the same way. */
const RECORD = /^\{"type":"(string|number|boolean|object|undefined)"[,}]/

/** What is kept under a key; a missing key reads as "". Never throws. */
export function getStorage<T = string>(key: string): T | '' {
  try {
    const text = localStorage.getItem(key) ?? ''
    return RECORD.test(text) ? (parseJson<{ data: T }>(text)?.data ?? '') : (text as T)
  } catch {
    return ''
  }
}

/** Keeps a value; `false` when it could not be kept, because the storage is full or closed. */
export function setStorage(key: string, value: unknown): boolean {
  const plain = typeof value === 'string' && !RECORD.test(value)
  const text = plain ? value : JSON.stringify({ type: typeof value, data: value })
  try {
    localStorage.setItem(key, text)
    return true
  } catch {
    return false
  }
}

export function removeStorage(key: string) {
  try {
    localStorage.removeItem(key)
  } catch {
    // a closed storage holds nothing
  }
}
