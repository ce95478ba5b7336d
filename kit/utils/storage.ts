import { parseJson } from './json'

/**
 * Start of stored values that aren't strings, e.g. `{"type":"number","data":5}`. A string that happens to
 * start like this is stored in the same form, so that `getStorage` returns it unchanged.
 */
const TYPED_JSON = /^\{"type":"(string|number|boolean|object|undefined)"[,}]/

/** Reads a value from `localStorage`. Returns '' if there is none or it can't be read. */
export function getStorage<T = string>(key: string): T | '' {
  try {
    const text = localStorage.getItem(key) ?? ''
    return TYPED_JSON.test(text) ? (parseJson<{ data: T }>(text)?.data ?? '') : (text as T)
  } catch {
    return ''
  }
}

/** Stores a value in `localStorage`. Returns `false` if the storage is full or disabled. */
export function setStorage(key: string, value: unknown): boolean {
  const isPlainText = typeof value === 'string' && !TYPED_JSON.test(value)
  const text = isPlainText ? value : JSON.stringify({ type: typeof value, data: value })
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
    // The storage is disabled, so there is nothing to remove.
  }
}
