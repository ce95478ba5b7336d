import type { ListResponse } from 'kit/api/responses'
import type { Fields, HttpCall, HttpError } from 'kit/http'
import { phonePathOf, uploadViaHost } from 'kit/uploads/phoneFiles'
import type { SendFile } from 'kit/uploads/useAttachments'
import { user } from 'kit/user'
import { qv } from '#host'
import { practiceHttp, withPublicParams } from '#http'
import { readNativeAnswer } from './nativeAnswer'

/** What the platform keeps of a picture. Covers are named by their path alone. */
export interface KeptPicture {
  id?: string
  path: string
}

type UploadAnswer = ListResponse<KeptPicture> & Partial<KeptPicture>

function keptOf(answer?: UploadAnswer): KeptPicture {
  const kept = answer?.list?.[0] ?? answer
  if (!kept?.path) throw new Error('The platform does not keep it')
  return { id: kept.id, path: kept.path }
}

/** Refusals go without their status: the phone makes one up when the platform's answer got lost. */
function readUpload(told: unknown) {
  const answer = readNativeAnswer(told) as HttpError | undefined
  if (String(answer?.status).startsWith('200')) return answer
  throw Object.assign(new Error('The platform does not take it'), { msg: answer?.msg })
}

/** Has the phone send files of its own, with the fields of a form. Gives what the platform answers. */
export async function uploadByPhone<Answer>(
  path: string,
  name: string,
  fields: Fields,
  files: string[],
  onStart?: HttpCall['onStart'],
) {
  const url = import.meta.env.VITE_PRACTICE_SERVER + path
  const params = await withPublicParams(fields)
  return uploadViaHost<Answer>(
    (success) => qv.uploadFile({ url, name, params, files, success }),
    false,
    onStart,
    readUpload,
  )
}

/** Sends pictures to where they belong, one at a time. Rejects when one isn't kept. */
const sender =
  (path: string, field: string) =>
  (fields: Fields): SendFile<KeptPicture> =>
  async (file, _isFilm, options) => {
    const named = { ...fields, userId: user.value.id }
    const place = phonePathOf(file)
    if (place) return keptOf(await uploadByPhone(path, field, named, [place], options.onStart))
    const files = { [field]: [file] }
    const [answer, error] = await practiceHttp.post<UploadAnswer>(path, named, {
      ...options,
      files,
    })
    if (error) throw error
    return keptOf(answer)
  }

const sendFile = sender('/cpcapi/file/uploadFile', 'files')

/** What shared pictures belong to. */
const ofKind = (bizType: number) => (lesseeId: string) =>
  sendFile({ lesseeId, bizType, isObjFile: 1 })

export const uploadWishImages = ofKind(1)
export const uploadLoveImages = ofKind(2)
export const uploadShowImages = ofKind(3)

const sendActivityCover = sender('/cpcapi/activity/uploadActivityCover', 'file')
const sendServiceCover = sender('/cpcapi/order/uploadServiceCover', 'file')
const sendSummaryImage = sender('/cpcapi/order/uploadSummaryAttach', 'files')

export const uploadActivityCover = (lesseeId: string) => sendActivityCover({ lesseeId })
export const uploadServiceCover = (lesseeId: string) => sendServiceCover({ lesseeId })

/** Pictures of an appraisal; the id is the order's. */
export const uploadSummaryAttach = (lesseeId: string, id: string) =>
  sendSummaryImage({ lesseeId, id })
