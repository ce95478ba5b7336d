import type { Post, PostForm } from '#api/posts'
import { getReaderStorage, setReaderStorage } from '#components/profile/readerStorage'

/**
 * Files of posts whose place their author keeps to themselves. The posts' records don't tell that, so the
 * phone remembers it for who corrects one later.
 */
const KEPT = 'city_hidden_places'
const MOST = 500

const hiddenFiles = () => getReaderStorage<string[]>(KEPT) || []

/** Whoever names a place after all doesn't hide it any more. */
export function isPlaceHidden({ address, files = [] }: Post) {
  const hidden = hiddenFiles()
  return !address && files.some(({ id = '' }) => hidden.includes(id))
}

export function noteHiddenPlace({ fileIds }: PostForm) {
  const known = new Set([...fileIds.split(','), ...hiddenFiles()])
  setReaderStorage(KEPT, [...known].slice(0, MOST))
}
