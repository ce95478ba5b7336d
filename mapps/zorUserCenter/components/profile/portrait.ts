import type { ChosenImage } from 'kit/host'
import { UPLOAD_FAILED } from 'kit/http/errorMessages'
import { withLoading } from 'kit/overlays/loadingOverlay'
import { VelmorClient } from 'kit/signing'
import { toast } from 'kit/ui/toast'
import { openPhonePicker, uploadViaHost } from 'kit/uploads/phoneFiles'
import { qv } from '#host'

/** Stands where somebody has no picture yet. */
export const PLACEHOLDER = '/static/avatar/grey.svg'

/** Whether it is a picture that others can see, too. */
export const isPublished = (portrait = '') => /^https?:/i.test(portrait)

const choose = () =>
  openPhonePicker<{ list?: ChosenImage[] }>('portrait', (success) =>
    qv.chooseImage({
      count: 1,
      type: 2,
      allowEditPic: true,
      needCircleCrop: true,
      circleCropRadius: 100,
      success,
    }),
  )

async function upload({ path }: ChosenImage) {
  const params = await VelmorClient.getSignRequestParams({})
  const url = '/memberapi/api/member/uploadFile'
  const { url: portrait } = await uploadViaHost<{ url?: string }>(
    (success) =>
      qv.uploadFile({ url, name: 'file', files: [path], fileType: '0', params, success }),
    false,
  )
  if (!portrait) throw new Error('The picture is not kept')
  return portrait
}

/** Lets people choose a picture in their phone, and gives its address; nothing for who leaves it. */
export async function choosePortrait() {
  const [image] = (await choose())?.list ?? []
  if (!image) return
  try {
    return await withLoading('正在上传...', () => upload(image))
  } catch {
    toast(UPLOAD_FAILED)
  }
}
