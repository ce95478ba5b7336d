/*
 * Lets the host app pick pictures and films and upload them, in place of the browser. Picked files
 * become phone files that stand for a path on the phone, and keepByPhone later takes such a path
 * and resolves to the address that the server gave it. Check hasPickers before choosing.
 */
import type { ApiResponse } from 'kit/api/responses'
import { isInHost } from 'kit/host/env'
import type { HttpCall } from 'kit/http'
import { VelmorClient } from 'kit/signing'
import {
  pickPhoneVideo,
  pickPhoneImages,
  uploadViaHost,
  createPhoneFile,
} from 'kit/uploads/phoneFiles'
import { globalData } from '#globalData'
import { qv } from '#host'

/** Partners' apps have no pickers for pages. */
export const hasPickers = () => isInHost() && !globalData.thirdApp

export async function choosePictures(count: number) {
  const chosen = await pickPhoneImages(qv, count)
  return chosen.map((one) => createPhoneFile(one.path, one.thumbBase64Data))
}

/** A film and its cover; nothing when none was chosen. */
export async function chooseFilm() {
  const film = await pickPhoneVideo(qv)
  // The order matters: callers take the film first and its cover second. From an empty array both
  // come out undefined.
  return film ? [film.path, film.cover].map((place) => createPhoneFile(place)) : []
}

type Sent = ApiResponse<{ path?: string; filePath?: string }> | undefined

/** Has the phone send a file, a film piece by piece, and gives the address under which it's kept. */
export async function keepByPhone(files: string, isFilm: boolean, onStart?: HttpCall['onStart']) {
  const { liveId, mbktToken: zstoken } = globalData
  // Slashes at the end are cut off, as the path that follows brings its own.
  const service = `${VelmorClient.state.clientSign.subDomain.replace(/\/*$/, '')}/mediaApi/live/ulapi/file`
  const header = { zstoken }
  const sendFilm = (success: (answer: Sent) => void) =>
    qv.execCustomMethod('multipartUploadFile', {
      getInfoUrl: `${service}/getUploadJobInfo`,
      chunkUrl: `${service}/fileChunkUpload`,
      callBackUrl: `${service}/uploadVideoCallback`,
      params: { isMediaResource: 0, liveId },
      getCallBackByJson: true,
      files,
      header,
      success,
    })
  // Pictures go in one request with the path in an array, whereas the film upload takes the bare
  // path.
  const sendPicture = (success: (answer: Sent) => void) =>
    qv.uploadFile({ url: `${service}/uploadImg`, name: 'file', files: [files], header, success })

  const answer = await uploadViaHost(isFilm ? sendFilm : sendPicture, isFilm, onStart)
  const address = answer?.obj?.[isFilm ? 'filePath' : 'path']
  // An answer may come without an address, or not at all. Throwing makes that a failed upload, so
  // that no report is saved with an undefined path.
  if (!address) throw new Error('The phone could not send it')
  return address
}
