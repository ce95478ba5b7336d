import { isInHost } from 'kit/host/env'
import { pickPhoneVideo, pickPhoneImages, createPhoneFile } from 'kit/uploads/phoneFiles'
import { qv } from '#host'

/** A file that somebody chose: from the phone's own picker it only stands for the real one. */
interface Picked {
  file: File
  /** As it stands in the file's name. */
  extension: string
  /** Bytes. */
  size: number
}

const ofBrowser = (file: File): Picked => ({
  file,
  extension: file.name.split('.').pop()!,
  size: file.size,
})

/** Opens the browser's own picker, within a tap. Who leaves it is never heard of again. */
const pickInBrowser = (accept: string, multiple: boolean) =>
  new Promise<Picked[]>((done) => {
    const field = Object.assign(document.createElement('input'), { type: 'file', accept, multiple })
    field.hidden = true // old iPhones only know fields that stand in the page
    field.onchange = () => {
      done(Array.from(field.files ?? [], ofBrowser))
      field.remove()
    }
    document.body.append(field)
    field.click()
  })

export async function pickImages(count: number): Promise<Picked[]> {
  if (!isInHost()) return (await pickInBrowser('image/*', count > 1)).slice(0, count)
  const chosen = await pickPhoneImages(qv, count)
  return chosen.map(({ path, fileType, size = 0, thumbBase64Data }) => ({
    file: createPhoneFile(path, thumbBase64Data),
    extension: fileType,
    size,
  }))
}

/** Stands for a cover that the server cuts out of the film. */
const CUT = 'cut'

/** A film and its cover; none when somebody leaves the picker. */
export async function pickVideo(): Promise<(Picked & { cover: File }) | undefined> {
  if (!isInHost()) {
    const [film] = await pickInBrowser('video/*', false)
    return film && { ...film, cover: createPhoneFile(CUT) }
  }
  const film = await pickPhoneVideo(qv)
  return (
    film && {
      file: createPhoneFile(film.path),
      cover: createPhoneFile(film.cover),
      extension: film.fileType,
      size: film.size,
    }
  )
}
