import { parseJson } from 'kit/utils/json'
import { getStorage, removeStorage, setStorage } from 'kit/utils/storage'

/** What is kept as JSON for all windows; nothing, and no longer kept, if it can't be read. */
export function readStored<Kept>(key: string): Kept | undefined {
  const text = getStorage(key)
  try {
    return text ? parseJson(text) : undefined
  } catch {
    removeStorage(key)
  }
}

export const store = (key: string, value: unknown) => setStorage(key, JSON.stringify(value))
