import { user } from 'kit/user'
import { getStorage, removeStorage, setStorage } from 'kit/utils/storage'
import { openPage } from '#links'

/** The film that the page for films plays, and its cover. */
interface VideoPreview {
  path: string
  cover: string
  /** Who looks at it, where somebody is logged in: it is nothing to the next one. */
  userId?: string
}

const KEY = 'videoPreview'

export const readVideo = () => getStorage<VideoPreview>(KEY) || undefined
export const forgetVideo = () => removeStorage(KEY)

export const maySee = ({ userId }: VideoPreview) => !userId || userId === user.value.id

/** Plays a film on a page of its own. */
export function openVideo(video: VideoPreview) {
  setStorage(KEY, { ...video, userId: user.value.id })
  openPage('/pages/videoPreview/videoPreview')
}
