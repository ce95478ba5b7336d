import { onScopeDispose, ref, type Ref } from 'vue'
import type { HttpCall } from '../http'
import { placeOf } from './phoneFiles'
import { drawCover } from './videoCover'

/** A picture, or a video with its cover. */
export interface Attachment<Kept = unknown> {
  isVideo: boolean
  /** What is sent: of a video its cover, too. */
  files: File[]
  /** Address at which it is shown. */
  preview: string
  state: 'waiting' | 'sending' | 'sent' | 'failed'
  /** How much has left, from 0 to 1. */
  progress: number
  /** The server's records, as soon as all files are there: a video is none without its cover. */
  kept: Kept[]
  abort?: () => void
}

/** Sends a file and gives the server's record of it. Rejects when it isn't kept. */
export type SendFile<Kept> = (
  file: File,
  isFilm: boolean,
  options: Pick<HttpCall, 'onProgress' | 'onStart'>,
) => Promise<Kept>

const attach = <Kept>(file: File, isVideo: boolean, cover?: File): Attachment<Kept> => ({
  isVideo,
  files: cover ? [file, cover] : [file],
  preview: isVideo ? '' : URL.createObjectURL(file),
  state: 'waiting',
  progress: 0,
  kept: [],
})

interface Options<Kept> {
  /** Whether the cover of a video leaves before the video itself. */
  coverFirst?: boolean
  /**
   * Address of what the server keeps. The page has no more than a thumbnail of pictures that the phone
   * sends, and of covers nothing. Without an address that stays.
   */
  addressOf?: (kept: Kept) => string | undefined
  /** Whether the rest is sent after one has failed, instead of waiting for another try with it. */
  goesOn?: boolean
}

/** Sends files one after another, as soon as they are chosen. */
export function useAttachments<Kept>(
  sendFile: SendFile<Kept>,
  { coverFirst = false, addressOf, goesOn = false }: Options<Kept> = {},
) {
  const attachments = ref([]) as Ref<Attachment<Kept>[]>
  let busy = false
  onScopeDispose(() => attachments.value.forEach(remove))

  /** A video without a cover gets one that is drawn from it. */
  function add(files: File[], isVideo = false, cover?: File) {
    attachments.value.push(...files.map((file) => attach<Kept>(file, isVideo, cover)))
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
      if (one.state === 'failed' && isWanted(one) && !goesOn) change('waiting', 'failed')
    }
    busy = false
  }

  async function send(one: Attachment<Kept>) {
    if (one.isVideo && one.files.length === 1) {
      const cover = await drawCover(one.files[0]!)
      one.files.push(cover)
      one.preview = URL.createObjectURL(cover)
    }
    const whole = one.files.reduce((sum, { size }) => sum + size, 0)
    const shown = one.files[one.files.length - 1]!
    const kept: Kept[] = []
    let sent = 0
    for (const file of coverFirst ? [...one.files].reverse() : one.files) {
      if (!isWanted(one)) return
      const record = await sendFile(file, file !== shown, {
        onStart: (abort) => (isWanted(one) ? (one.abort = abort) : abort()),
        onProgress: (part) => {
          one.progress = (sent + part * file.size) / whole
        },
      })
      kept.push(record)
      sent += file.size
      const address = file === shown && placeOf(file) && addressOf?.(record)
      if (address) show(one, address)
    }
    one.kept = kept
  }

  function show(one: Attachment<Kept>, address: string) {
    URL.revokeObjectURL(one.preview)
    one.preview = address
  }

  /** Whether it was not removed meanwhile. */
  const isWanted = (one: Attachment<Kept>) => attachments.value.includes(one)

  function change(from: Attachment['state'], to: Attachment['state']) {
    for (const one of attachments.value) if (one.state === from) one.state = to
  }

  /** Tries again to send all that failed, or was held back because another did. */
  function retry() {
    change('failed', 'waiting')
    void sendAll()
  }

  function remove(one: Attachment<Kept>) {
    attachments.value = attachments.value.filter((other) => other !== one)
    one.abort?.()
    URL.revokeObjectURL(one.preview)
  }

  return { attachments, add, retry, remove }
}
