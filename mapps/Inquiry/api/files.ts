import type { ApiResponse } from 'kit/api/responses'
import type { HttpCall } from 'kit/http'
import { uploadViaHost } from 'kit/uploads/phoneFiles'
import type { SendFile } from 'kit/uploads/useAttachments'
import { qv } from '#host'
import { getAppSignParams, inquiryHttp } from '#http'
import { addressOf } from '#links'

/** What is published under an address. */
export const getJsonData = <File>(url: string) =>
  inquiryHttp.get<File>(url, undefined, { custom: { isJson: true } })

/** What the server keeps of a file. */
export interface UploadedFile {
  /** By which posts name it. */
  id: string
  /** By which questions name it. */
  annexId?: string
  path: string
  /** Cut out of a film that came from a browser. */
  videoCover?: UploadedFile
}

const UPLOAD = '/commonapi/public/uploadFile'

function keptOf(answer?: ApiResponse<UploadedFile>) {
  if (!answer?.data?.path) throw new Error('The server does not keep it')
  return answer.data
}

/** Has the phone send one of its files, named by its place there. Rejects when it isn't kept. */
export async function uploadFromPhone(
  place: string,
  isFilm: boolean,
  onStart?: HttpCall['onStart'],
): Promise<UploadedFile> {
  const params = await getAppSignParams({ fileType: isFilm ? 1 : 0, infoType: 0 })
  const answer = await uploadViaHost<ApiResponse<UploadedFile>>(
    (success) =>
      qv.uploadFile({ url: addressOf(UPLOAD), name: 'file', params, files: [place], success }),
    isFilm,
    onStart,
  )
  return keptOf(answer)
}

/** Sends a file from a browser. The server cuts the cover of a film. Rejects when it isn't kept. */
export const uploadFile: SendFile<UploadedFile> = async (file, isFilm, options) => {
  const fields = { fileType: isFilm ? 1 : 0, infoType: 0, ...(isFilm && { cutVideoImg: 1 }) }
  const [answer, error] = await inquiryHttp.post<ApiResponse<UploadedFile>>(UPLOAD, fields, {
    ...options,
    files: { file: [file] },
  })
  if (error) throw error
  return keptOf(answer)
}
