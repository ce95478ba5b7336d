import { hashId } from '../common.ts'
import { saveUpload } from '../uploads.ts'

/** URLs of uploaded images by id. */
const imageUrls = new Map<string, string>()

export function saveImage(file: unknown) {
  const path = saveUpload(file)
  const id = hashId(path)
  imageUrls.set(id, path)
  return { id, path }
}

/**
 * Returns the uploaded images with these ids, or `undefined` if one of them doesn't exist.
 *
 * @param joinedIds ids, separated by commas
 */
export function findImages(joinedIds: unknown) {
  const ids = String(joinedIds ?? '')
    .split(',')
    .filter(Boolean)
  if (ids.every((id) => imageUrls.has(id))) {
    return ids.map((id) => ({ id, path: imageUrls.get(id)! }))
  }
}
