import { getStorage, removeStorage, setStorage } from 'kit/storage'
import { openPage } from '#links'

/** The film that the page for films plays, and its cover. */
interface VideoPreview {
  path: string
  cover: string
}

const KEY = 'videoPreview'

export const readVideo = () => getStorage<VideoPreview>(KEY) || undefined
export const forgetVideo = () => removeStorage(KEY)

/** Plays a film on a page of its own. */
export function openVideo(video: VideoPreview) {
  setStorage(KEY, video)
  openPage('/pages/videoPreview/videoPreview')
}
