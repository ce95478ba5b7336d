import { VelmorClient } from 'kit/client'
import { isInHost } from 'kit/env'
import { ask, openOnce, type ChosenImage, type ChosenVideo } from 'kit/host'
import type { HttpCall } from 'kit/http'
import type { Answer } from '#api/answer'
import { base64ToFile } from '#components/comments/files'
import { globalData } from '#globalData'
import { qv } from '#host'

/** Partners' apps have no pickers for pages. */
export const hasPickers = () => isInHost() && !globalData.thirdApp

/** Stands for a file that the phone sends itself: the page knows its place there, and may have a thumbnail. */
type PhoneFile = File & { place?: string }

const standFor = (place: string, thumbnail = ''): PhoneFile =>
  Object.assign(new File([base64ToFile(thumbnail)], 'file'), { place })

export const placeOf = (file: PhoneFile) => file.place

export async function choosePictures(count: number) {
  const chosen = await ask<{ list?: ChosenImage[] } | undefined>((success) =>
    openOnce('pictures', () => qv.chooseImage({ count, success })),
  )
  return (chosen?.list ?? []).map((one) => standFor(one.path, one.thumbBase64Data))
}

/** A film and its cover; nothing when none was chosen. */
export async function chooseFilm() {
  const chosen = await ask<ChosenVideo | undefined>((success) =>
    openOnce('film', () => qv.chooseVideo({ success })),
  )
  return chosen?.path ? [chosen.path, chosen.cover].map((place) => standFor(place)) : []
}

type Sent = Answer<{ path?: string; filePath?: string }> | undefined

/** Milliseconds that the phone may take. */
const [SHORT, LONG] = [60_000, 30 * 60_000]

/**
 * Has the phone send a file, a film piece by piece, and gives the address under which it's kept.
 * Whoever gives it up needn't wait for the phone, which goes on.
 */
export async function sendByPhone(
  files: string,
  isFilm: boolean,
  onStart: HttpCall['onStart'] = () => {},
) {
  const { liveId, mbktToken: zstoken } = globalData
  const service = `${VelmorClient.state.clientSign.subDomain.replace(/\/*$/, '')}/mediaApi/live/ulapi/file`
  const header = { zstoken }
  const sendFilm = (success: (answer: Sent) => void) =>
    qv.execCustomMethod('multipartUploadFile', {
      getInfoUrl: `${service}/getUploadJobInfo`,
      chunkUrl: `${service}/fileChunkUpload`,
      callBackUrl: `${service}/uploadVideoCallback`,
      params: { isMediaResource: 0, liveId },
      getCallBackByJson: true,
      ...{ files, header, success },
    })
  const sendPicture = (success: (answer: Sent) => void) =>
    qv.uploadFile({ url: `${service}/uploadImg`, name: 'file', files: [files], header, success })

  const givenUp = new Promise<undefined>((stop) => onStart(() => stop(undefined)))
  const sent = isFilm ? ask(sendFilm, LONG) : ask(sendPicture, SHORT)
  const answer = await Promise.race([sent, givenUp])
  const address = answer?.obj?.[isFilm ? 'filePath' : 'path']
  if (Number(answer?.status) !== 200 || !address) throw new Error('The phone could not send it')
  return address
}
