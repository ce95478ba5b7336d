import { UPLOAD_FAILED } from 'kit/http/errorMessages'
import { confirm } from 'kit/overlays/confirm'
import { withLoading } from 'kit/overlays/loadingOverlay'
import { toast } from 'kit/ui/toast'
import { pickPhoneVideo, pickPhoneImages } from 'kit/uploads/phoneFiles'
import { uploadFile, type UploadedFile } from '#api/uploads'
import { qv } from '#host'

const MEGABYTE = 2 ** 20
const KINDS = ['jpg', 'png', 'JPG', 'PNG', 'JPEG', 'jpeg']

/**
 * Lets people choose pictures in their phone. Those that are too large or of another kind are left
 * out, if people agree.
 */
export async function chooseImages(count: number) {
  const chosen = await pickPhoneImages(qv, count)
  const fit = chosen.filter(
    ({ fileType, size = 0 }) => KINDS.includes(fileType) && size < 50 * MEGABYTE,
  )
  if (fit.length === chosen.length) return fit
  if (!fit.length) {
    toast('仅支持上传50M以内JPG、PNG格式图片，当前选中图片中均不支持')
    return []
  }
  const question =
    '仅支持上传50M以内JPG、PNG格式图片，当前选中图片中包含不支持的图片，继续上传将自动过滤，是否继续上传？'
  return (await confirm(question)) ? fit : []
}

/** Lets people choose a film in their phone; nothing when it doesn't fit. */
export async function chooseVideo() {
  const film = await pickPhoneVideo(qv)
  if (!film) return
  if (!/^(mp4|mov)$/i.test(film.fileType)) {
    toast('仅支持上传MP4、MOV格式视频')
    return
  }
  if (film.size > 300 * MEGABYTE) {
    toast('请上传大小300M以内的视频')
    return
  }
  return film
}

/** Lets people choose one picture and has it sent at once; nothing when they don't, or when it fails. */
export async function chooseAndUploadImage(): Promise<UploadedFile | undefined> {
  const [image] = await chooseImages(1)
  if (!image) return
  const sent = withLoading('正在上传，请稍等...', () => uploadFile(image.path))
  return sent.catch(() => {
    toast(UPLOAD_FAILED)
    return undefined
  })
}
