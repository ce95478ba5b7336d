import type { Post, PostForm } from '#api/posts'
import { getReaderStorage, setReaderStorage } from '#components/profile/readerStorage'

/**
 * Files of posts whose place their author keeps to themselves. The posts' records don't tell that, so the
 * phone remembers it for who corrects one later.
 */
const KEPT = 'city_hidden_places'
const MOST = 500

const hiddenFiles = () => getReaderStorage<string[]>(KEPT) || []

export function isPlaceHidden({ files = [] }: Post) {
  const hidden = hiddenFiles()
  return files.some(({ id = '' }) => hidden.includes(id))
}

export function notePlace({ fileIds }: PostForm, isHidden: boolean) {
  const own = fileIds.split(',')
  const others = hiddenFiles().filter((id) => !own.includes(id))
  setReaderStorage(KEPT, isHidden ? [...own, ...others].slice(0, MOST) : others)
}
