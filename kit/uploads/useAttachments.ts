import { onScopeDispose, ref, type Ref } from 'vue'
import type { HttpCall } from '../http'
import { createVideoCover } from './createVideoCover'
import { phonePathOf } from './phoneFiles'

/** An image, or a video with its cover. */
export interface Attachment<UploadedFile = unknown> {
  isVideo: boolean
  /** Files to upload: the image, or the video and its cover. */
  files: File[]
  /** URL of the image or cover. */
  preview: string
  state: 'waiting' | 'sending' | 'sent' | 'failed'
  /** Progress of the upload, from 0 to 1. */
  progress: number
  /**
   * The server's records of the files, in the order of their upload. Empty until all `files` are uploaded,
   * e.g. a video and its cover.
   */
  uploadedFiles: UploadedFile[]
  /** Aborts the upload. */
  abort?: () => void
}

/** Uploads a file and returns the server's record of it. Rejects if that fails. */
export type SendFile<UploadedFile> = (
  file: File,
  isVideo: boolean,
  options: Pick<HttpCall, 'onProgress' | 'onStart'>,
) => Promise<UploadedFile>

const createAttachment = <UploadedFile>(
  file: File,
  isVideo: boolean,
  cover?: File,
): Attachment<UploadedFile> => ({
  isVideo,
  files: cover ? [file, cover] : [file],
  preview: isVideo ? '' : URL.createObjectURL(file),
  state: 'waiting',
  progress: 0,
  uploadedFiles: [],
})

interface AttachmentsOptions<UploadedFile> {
  /** Uploads the cover of a video before the video itself. */
  coverFirst?: boolean
  /**
   * Returns the URL of an uploaded image or cover, to replace the preview. Only called for a `PhoneFile`, of
   * which the page has at most a thumbnail. Return `undefined` to keep the preview.
   */
  getUrl?: (file: UploadedFile) => string | undefined
  /**
   * Continues with the next attachment after one has failed. By default, all waiting attachments fail, too.
   */
  continueOnError?: boolean
}

/**
 * Uploads images and videos one after another, as soon as they are added.
 *
 * @example
 * const uploads = useAttachments((file, isVideo, options) => uploadFile(file, options))
 * const { attachments } = uploads
 * const fileIds = computed(() =>
 *   attachments.value.flatMap(({ uploadedFiles }) => uploadedFiles.map(({ id }) => id)),
 * )
 * // <UploadTiles :uploads :img-limit="9" :video-limit="1" />
 */
export function useAttachments<UploadedFile>(
  sendFile: SendFile<UploadedFile>,
  { coverFirst = false, getUrl, continueOnError = false }: AttachmentsOptions<UploadedFile> = {},
) {
  const attachments = ref([]) as Ref<Attachment<UploadedFile>[]>
  let isUploading = false
  onScopeDispose(() => attachments.value.forEach(remove))

  function add(files: File[], isVideo = false, cover?: File) {
    const added = files.map((file) => createAttachment<UploadedFile>(file, isVideo, cover))
    attachments.value.push(...added)
    void uploadAll()
  }

  async function uploadAll() {
    if (isUploading) return
    isUploading = true
    const findNext = () => attachments.value.find(({ state }) => state === 'waiting')
    for (let attachment = findNext(); attachment; attachment = findNext()) {
      attachment.state = 'sending'
      attachment.state = await upload(attachment).then(
        () => 'sent',
        () => 'failed',
      )
      const hasFailed = attachment.state === 'failed' && !isRemoved(attachment)
      if (hasFailed && !continueOnError) changeStates('waiting', 'failed')
    }
    isUploading = false
  }

  /** Uploads the files of an attachment one by one. Stops if the attachment is removed. */
  async function upload(attachment: Attachment<UploadedFile>) {
    const { files } = attachment
    if (attachment.isVideo && files.length === 1) {
      const cover = await createVideoCover(files[0]!)
      files.push(cover)
      attachment.preview = URL.createObjectURL(cover)
    }
    const totalSize = files.reduce((sum, { size }) => sum + size, 0)
    const previewFile = files[files.length - 1]!
    const uploadedFiles: UploadedFile[] = []
    let uploadedSize = 0
    for (const file of coverFirst ? [...files].reverse() : files) {
      if (isRemoved(attachment)) return
      const uploadedFile = await sendFile(file, file !== previewFile, {
        onStart(abort) {
          if (isRemoved(attachment)) abort()
          else attachment.abort = abort
        },
        onProgress(part) {
          attachment.progress = (uploadedSize + part * file.size) / totalSize
        },
      })
      uploadedFiles.push(uploadedFile)
      uploadedSize += file.size
      const url = file === previewFile && phonePathOf(file) && getUrl?.(uploadedFile)
      if (url) replacePreview(attachment, url)
    }
    attachment.uploadedFiles = uploadedFiles
  }

  function replacePreview(attachment: Attachment<UploadedFile>, url: string) {
    URL.revokeObjectURL(attachment.preview)
    attachment.preview = url
  }

  const isRemoved = (attachment: Attachment<UploadedFile>) =>
    !attachments.value.includes(attachment)

  function changeStates(from: Attachment['state'], to: Attachment['state']) {
    for (const attachment of attachments.value) {
      if (attachment.state === from) attachment.state = to
    }
  }

  function retry() {
    changeStates('failed', 'waiting')
    void uploadAll()
  }

  function remove(attachment: Attachment<UploadedFile>) {
    attachments.value = attachments.value.filter((other) => other !== attachment)
    attachment.abort?.()
    URL.revokeObjectURL(attachment.preview)
  }

  return {
    /**
     * All attachments. To edit a post that has images or a video already, put them into this array with the
     * state `sent`.
     */
    attachments,
    /** Adds files and uploads them. Videos without a cover get one of their frames as the cover. */
    add,
    /** Uploads all failed attachments again. */
    retry,
    /** Removes an attachment and aborts its upload. */
    remove,
  }
}
