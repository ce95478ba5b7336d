import type { SendFile } from 'kit/uploads/attachments'
import { placeOf, type PhoneFile } from 'kit/uploads/phoneFiles'
import type { KeptPicture } from '#api/uploads'
import { findLesseeId } from '#areas'

/** A picture of a form: the platform's record of it, or the file itself, which goes along with the form. */
export interface FormPicture extends Partial<KeptPicture> {
  file?: PhoneFile
}

/** Sends pictures at once, for the reader's area. As long as that isn't known, it is asked for anew. */
export const toArea =
  (upload: (lesseeId: string) => SendFile<KeptPicture>): SendFile<FormPicture> =>
  async (...picture) => {
    const lesseeId = await findLesseeId()
    if (!lesseeId) throw new Error('No area to send it to')
    return upload(lesseeId)(...picture)
  }

/** Keeps pictures for a form that sends them itself, those of the phone by their place there. */
export const withForm: SendFile<FormPicture> = async (file) => ({ file })

let filesRead = 0

/** Keeps pictures for a form that sends them from the page, for which those of the phone are read. */
export const fromPage: SendFile<FormPicture> = async (file) => {
  const place = placeOf(file)
  if (!place) return { file }
  const picture = await (await fetch(place)).blob()
  const [kind, type] = picture.type.split(/[/;]/)
  if (kind !== 'image') throw new Error('The phone gives no picture')
  const name = `wish_image_${Date.now()}_${filesRead++}.${type || 'jpg'}`
  return { file: new File([picture], name, { type: picture.type }) }
}
