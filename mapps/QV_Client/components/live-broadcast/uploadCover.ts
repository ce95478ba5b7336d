import { ask } from 'kit/host'
import type { Answer } from '#api/answer'
import { h5TokenManager } from '#h5Token'
import { qv } from '#host'

type Uploaded = Answer<number | string> & { obj?: { path: string } }

/** Milliseconds that a picture may take on a slow network. The host tells of no failure. */
const PATIENCE = 60_000

/** Lets a picture be chosen on the phone; nothing comes back when none is. */
export async function choosePicture() {
  const options = { count: 1, allowEditPic: false, cropRatio: '16:9' }
  const { list = [] } = await ask<{ list?: { path: string }[] }>((success) =>
    qv.chooseImage({ ...options, success }),
  )
  return list[0]?.path
}

/** Sends a picture of the phone; the server answers with the path under which it keeps it. */
export async function uploadCover(file: string, isSecondTry = false): Promise<Uploaded> {
  const zstoken = await h5TokenManager.getH5Token()
  const answer = await ask<Uploaded>(
    (success) =>
      qv.uploadFile({
        url: `${h5TokenManager.getZhiboBaseUrl()}/mediaApi/live/ulapi/live/uploadImg`,
        params: { scene: 2 },
        name: 'file',
        files: [file],
        header: { zstoken },
        success,
      }),
    PATIENCE,
  )
  if (isSecondTry || Number(answer.status) !== 406) return answer
  h5TokenManager.clearToken(zstoken)
  return uploadCover(file, true)
}
