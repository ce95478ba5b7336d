import { isInHost } from 'kit/host/env'
import { phonePathOf } from 'kit/uploads/phoneFiles'
import { useAttachments, type Attachment, type SendFile } from 'kit/uploads/useAttachments'
import { uploadFile, uploadFromPhone, type UploadedFile } from '#api/files'
import type { PostFileRecord } from '#api/posts'
import { forgetVideo } from '#components/annex/videoPreview'

/** A picture, or a film with its cover. */
export type QuestionFile = Attachment<UploadedFile>

const FILM = 2

const sentBefore = (kept: UploadedFile[], isVideo: boolean): QuestionFile => ({
  isVideo,
  uploadedFiles: kept,
  files: [],
  state: 'sent',
  progress: 1,
  preview: isVideo && kept.length < 2 ? '' : kept[0]!.path,
})

/** The files that a post has already, as its editor gets them: a film's cover stands beside it. */
function fromPost(records: PostFileRecord[]): QuestionFile[] {
  const film = records.find(({ fileType }) => fileType === FILM)
  if (!film) return records.map((record) => sentBefore([record], false))
  return [sentBefore([...records.filter((record) => record !== film), film], true)]
}

/** The pictures of a question or a post, or its film: those that it has and those chosen now. */
export function useFiles(records: PostFileRecord[] = []) {
  /** The server kept it together with the cover that it cut. */
  let film: UploadedFile | undefined

  /** Of a film that came from a browser the cover's record comes first, as with the phone's. */
  const sendFromBrowser: SendFile<UploadedFile> = async (file, isFilm, options) => {
    if (phonePathOf(file)) return film!
    const kept = await uploadFile(file, isFilm, options)
    if (!isFilm) return kept
    film = kept
    if (!film.videoCover) throw new Error('The server cut no cover')
    return film.videoCover
  }
  const sendByHost: SendFile<UploadedFile> = (file, isFilm, { onStart }) =>
    uploadFromPhone(phonePathOf(file)!, isFilm, onStart)

  const attached = useAttachments(isInHost() ? sendByHost : sendFromBrowser, {
    coverFirst: isInHost(),
    getUrl: ({ path, videoCover }) => videoCover?.path ?? path,
  })
  const { attachments } = attached
  attachments.value = fromPost(records)

  const uploads = {
    ...attached,
    remove(one: QuestionFile) {
      if (one.isVideo) forgetVideo()
      attached.remove(one)
    },
  }

  return {
    uploads,
    /** The server's records in their order; the cover of a film comes before it. */
    getFilesObj: () => ({
      files: attachments.value.flatMap(({ uploadedFiles }) => uploadedFiles),
      isVideo: attachments.value.some(({ isVideo }) => isVideo),
    }),
  }
}
