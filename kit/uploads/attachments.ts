import { onScopeDispose, ref } from 'vue'
import { drawCover } from './drawCover'
import { FileType, toSignedForm, uploadFile, type UploadedFile } from './uploadFile'

/** A picture, or a video with its cover. */
export interface Attachment {
  isVideo: boolean
  /** What is sent: of a video its cover, too. */
  files: Blob[]
  /** Address at which this browser shows it. */
  preview: string
  state: 'waiting' | 'sending' | 'sent' | 'failed'
  /** How much has left, from 0 to 1. */
  progress: number
  /** The server's records, as soon as all files are there: a video is none without its cover. */
  records: UploadedFile[]
  request?: XMLHttpRequest
}

const attach = (file: File, isVideo: boolean): Attachment => ({
  isVideo,
  files: [file],
  preview: isVideo ? '' : URL.createObjectURL(file),
  state: 'waiting',
  progress: 0,
  records: [],
})

/** Sends the files of a question one after another, as soon as they are chosen. */
export function useAttachments() {
  const attachments = ref<Attachment[]>([])
  let busy = false
  onScopeDispose(() => attachments.value.forEach(remove))

  function add(files: File[], isVideo = false) {
    attachments.value.push(...files.map((file) => attach(file, isVideo)))
    void sendAll()
  }

  async function sendAll() {
    if (busy) return
    busy = true
    const next = () => attachments.value.find(({ state }) => state === 'waiting')
    for (let one = next(); one; one = next()) {
      one.state = 'sending'
      one.state = await send(one).then(
        () => 'sent',
        () => 'failed',
      )
      if (one.state === 'failed' && isWanted(one)) change('waiting', 'failed')
    }
    busy = false
  }

  async function send(one: Attachment) {
    if (one.isVideo && !one.preview) {
      const cover = await drawCover(one.files[0]!)
      one.files.push(cover)
      one.preview = URL.createObjectURL(cover)
    }
    const whole = one.files.reduce((sum, { size }) => sum + size, 0)
    const records: UploadedFile[] = []
    let sent = 0
    for (const file of one.files) {
      const isFilm = one.isVideo && file === one.files[0]
      const form = await toSignedForm(file, isFilm ? FileType.VIDEO : FileType.PICTURE)
      if (!isWanted(one)) return
      one.request = new XMLHttpRequest()
      const follow = (part: number) => (one.progress = (sent + part * file.size) / whole)
      records.push(await uploadFile(form, one.request, follow))
      sent += file.size
    }
    one.records = records
  }

  /** Whether it was not removed meanwhile. */
  const isWanted = (one: Attachment) => attachments.value.includes(one)

  function change(from: Attachment['state'], to: Attachment['state']) {
    for (const one of attachments.value) if (one.state === from) one.state = to
  }

  /** Tries again to send all that failed, or was held back because another did. */
  function retry() {
    change('failed', 'waiting')
    void sendAll()
  }

  function remove(one: Attachment) {
    attachments.value = attachments.value.filter((other) => other !== one)
    one.request?.abort()
    URL.revokeObjectURL(one.preview)
  }

  return { attachments, add, retry, remove }
}
