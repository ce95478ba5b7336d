import type { ListResponse } from 'kit/api/responses'
import type { HttpCall } from 'kit/http'
import { uploadViaHost } from 'kit/uploads/phoneFiles'
import { qv } from '#host'
import { getAppSignParams } from '#http'

/** What the server keeps of a picture, a film or a film's cover. */
export interface UploadedFile {
  id: string
  path: string
}

/** Has the phone send one of its files, named by its place there. Rejects when it isn't kept. */
export async function uploadFile(
  place: string,
  isFilm = false,
  onStart?: HttpCall['onStart'],
): Promise<UploadedFile> {
  const params = await getAppSignParams({ fileType: isFilm ? 1 : 0, infoType: 0 })
  const url = '/cityapi/common/uploadFile'
  const answer = await uploadViaHost<ListResponse<UploadedFile>>(
    (success) => qv.uploadFile({ url, name: 'file', params, files: [place], success }),
    isFilm,
    onStart,
  )
  const file = answer.list?.[0]
  if (!file) throw new Error('The server does not keep it')
  return file
}
