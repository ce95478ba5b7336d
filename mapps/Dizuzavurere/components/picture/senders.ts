import type { PhoneFile } from 'kit/uploads/phoneFiles'
import type { SendFile } from 'kit/uploads/useAttachments'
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
