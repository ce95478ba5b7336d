import { throwIfRejected, type ApiResponse } from 'kit/api/responses'
import { promisify } from 'kit/host'
import { h5TokenManager } from '#h5Token'
import { qv } from '#host'

/** Milliseconds that a picture may take on a slow network. The host tells of no failure. */
const PATIENCE = 60_000

/** Lets a picture be chosen on the phone; nothing comes back when none is. */
export async function choosePicture() {
  const options = { count: 1, allowEditPic: false, cropRatio: '16:9' }
  const { list = [] } = await promisify<{ list?: { path: string }[] }>((success) =>
    qv.chooseImage({ ...options, success }),
  )
  return list[0]?.path
}

/** Sends a picture of the phone, and gives the path under which the server keeps it. */
export async function uploadCover(file: string, isSecondTry = false): Promise<string> {
  const zstoken = await h5TokenManager.getH5Token()
  const answer = await promisify<ApiResponse<{ path: string }>>(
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
  if (!isSecondTry && Number(answer.status) === 406) {
    h5TokenManager.clearToken(zstoken)
    return uploadCover(file, true)
  }
  throwIfRejected(answer)
  if (!answer.obj) throw new Error('Nothing was kept')
  return answer.obj.path
}
