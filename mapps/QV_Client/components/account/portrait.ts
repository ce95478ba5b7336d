import { throwIfRejected } from 'kit/api/responses'
import { promisify, type ChosenImage } from 'kit/host'
import { PORTRAIT_UPLOAD, type UploadAnswer } from '#api/user'
import { qv } from '#host'
import { signParams } from '#http'

/** Milliseconds that a picture may take on a slow network. The host tells of no failure. */
const PATIENCE = 60_000

/** Lets a picture be chosen on the phone; nothing comes back when none is. */
export async function chooseImage() {
  const { list = [] } = await promisify<{ list?: ChosenImage[] }>((success) =>
    qv.chooseImage({ count: 1, type: 2, success }),
  )
  return list[0]
}

/** Has the host send a picture of the phone, and gives where the server keeps it. */
export async function uploadImage({ path, fileType }: ChosenImage) {
  const params = await signParams({ fileType })
  const upload = { url: PORTRAIT_UPLOAD, name: 'file', params, files: [path] }
  const answer = await promisify<UploadAnswer>(
    (success) => qv.uploadFile({ ...upload, success }),
    PATIENCE,
  )
  throwIfRejected(answer)
  return answer.url
}
