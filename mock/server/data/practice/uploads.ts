import { idOf } from '../common.ts'
import { keepFile } from '../uploads.ts'

/** Pictures that were uploaded, by their ids. */
const kept = new Map<string, string>()

export function keepPicture(file: unknown) {
  const path = keepFile(file)
  const id = idOf(path)
  kept.set(id, path)
  return { id, path }
}

/** The pictures that a form names, joined by commas; nothing when one of them is unknown. */
export function picturesOf(ids: unknown) {
  const named = String(ids ?? '')
    .split(',')
    .filter(Boolean)
  if (named.every((id) => kept.has(id))) return named.map((id) => ({ id, path: kept.get(id)! }))
}
