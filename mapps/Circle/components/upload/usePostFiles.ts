import { isVideoFile, type PostFile } from 'kit/community/types'
import { UPLOAD_FAILED } from 'kit/http/errorMessages'
import { toast } from 'kit/ui/toast'
import { openPhonePicker, phonePathOf, createPhoneFile } from 'kit/uploads/phoneFiles'
import { useAttachments, type Attachment } from 'kit/uploads/useAttachments'
import { uploadFile, type UploadedFile } from '#api/uploads'
import { qv } from '#host'
import { chooseImages, chooseVideo } from './chooseFiles'

export const MOST_IMAGES = 9

/** A picture, or a film: its cover's record and its own. */
export type PostAttachment = Attachment<UploadedFile>

function fromPost(file: PostFile) {
  const { id = '', path, coverId = '', coverImg = '' } = file
  const isVideo = isVideoFile(file)
  const attachment: PostAttachment = {
    isVideo,
    files: [],
    preview: isVideo ? coverImg : path,
    state: 'sent',
    progress: 0,
    uploadedFiles: [...(isVideo ? [{ id: coverId, path: coverImg }] : []), { id, path }],
  }
  return attachment
}

/** The pictures of a post, or its film: those that it has and those that are chosen now. */
export function usePostFiles(files: PostFile[]) {
  const uploads = useAttachments<UploadedFile>(
    (file, isFilm, { onStart }) => uploadFile(phonePathOf(file)!, isFilm, onStart),
    { coverFirst: true, getUrl: ({ path }) => path },
  )
  const { attachments, add } = uploads
  attachments.value = files.map(fromPost)

  /** The phone's own pickers take the place of the browser's. */
  async function choose(isVideo: boolean) {
    if (isVideo) {
      const film = await chooseVideo()
      if (film) add([createPhoneFile(film.path)], true, createPhoneFile(film.cover))
    } else {
      const images = await chooseImages(MOST_IMAGES - attachments.value.length)
      add(images.map((image) => createPhoneFile(image.path, image.thumbBase64Data)))
    }
    return false
  }

  /** Lets people take another moment of a film for its cover. */
  async function changeCover(video: PostAttachment) {
    const [, film] = video.uploadedFiles
    const chosen = await openPhonePicker<{ coverPath?: string }>('cover', (success) =>
      qv.execCustomMethod('getVideoCoverImage', { videoPath: film!.path, success }),
    )
    const isThere = () => attachments.value.includes(video)
    if (!chosen?.coverPath || !isThere()) return
    video.state = 'sending'
    const sent = uploadFile(chosen.coverPath, false, (abort) => {
      video.abort = abort
    })
    const cover = await sent.catch(() => undefined)
    if (cover) Object.assign(video, { uploadedFiles: [cover, film], preview: cover.path })
    else if (isThere()) toast(UPLOAD_FAILED)
    video.state = 'sent'
  }

  return { uploads, choose, changeCover }
}
