import { phonePathOf } from 'kit/uploads/phoneFiles'
import { useAttachments, type Attachment, type SendFile } from 'kit/uploads/useAttachments'
import { uploadImg } from '#api/moderator'
import { globalData } from '#globalData'
import type { LiveReport } from '#records'
import { chooseFilm, choosePictures, hasPickers, keepByPhone } from './phoneFiles'
import { toAddress, toStored } from './storedAddress'

export const MOST_PICTURES = 9
const [PICTURE, FILM] = [1, 2] as const

const fromReport = ({
  type,
  path,
  coverImg,
}: NonNullable<LiveReport['resources']>[number]): Attachment<string> => ({
  isVideo: type === FILM,
  files: [],
  preview: (type === FILM ? coverImg : path) ?? '',
  state: 'sent',
  progress: 1,
  uploadedFiles: [path, coverImg ?? ''].map(toStored),
})

/**
 * The pictures of a report, or its film with a cover. Those that it has and those that are chosen now
 * are one kind of record, which keeps the addresses as the service has them.
 */
export function useReportFiles({ resources = [] }: Partial<LiveReport>) {
  /** Where films are kept whose covers may have failed: nobody wants to send one twice. */
  const films = new WeakMap<File, string>()

  const sendAnew: SendFile<string> = async (file, isFilm, options) => {
    const place = phonePathOf(file)
    if (place) return keepByPhone(place, isFilm, options.onStart)
    const [answer, error] = await uploadImg(file, options)
    if (!answer?.obj) throw error
    return answer.obj.path
  }
  const send: SendFile<string> = async (file, isFilm, options) => {
    const stored = films.get(file) ?? (await sendAnew(file, isFilm, options))
    if (isFilm) films.set(file, stored)
    return stored
  }
  const uploads = useAttachments(send, { getUrl: toAddress })
  const { attachments, add } = uploads
  attachments.value = resources.map(fromReport)

  /** The phone's own pickers take the place of the browser's. */
  async function choose(isVideo: boolean) {
    if (!hasPickers()) return true
    if (isVideo) {
      const [film, cover] = await chooseFilm()
      if (film) add([film], true, cover)
    } else {
      const room = MOST_PICTURES - attachments.value.length
      add((await choosePictures(room)).slice(0, room))
    }
    return false
  }

  /** What a report is saved with. */
  function toSave() {
    const { liveId } = globalData
    const isFilm = attachments.value.some(({ isVideo }) => isVideo)
    return {
      type: isFilm ? FILM : PICTURE,
      liveReportResourceList: attachments.value.map(({ uploadedFiles: [path, coverVideoImg] }) =>
        isFilm ? { type: FILM, path, coverVideoImg, liveId } : { type: PICTURE, path, liveId },
      ),
    }
  }

  return { uploads, choose, toSave }
}
