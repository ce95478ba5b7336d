import { signParams } from '#http'
import { useAppStore } from '#stores/app'

/** What the inquiry service keeps a file as. */
export interface UploadedFile {
  annexId: string
  path: string
}

export const FileType = { PICTURE: 0, VIDEO: 1 } as const

/** An upload may take long, but it must get on. */
const PATIENCE = 60_000

export async function toSignedForm(file: Blob, fileType: 0 | 1) {
  const form = new FormData()
  for (const [name, value] of Object.entries(await signParams({ infoType: 0, fileType }))) {
    form.append(name, String(value))
  }
  form.append('file', file, file instanceof File ? file.name : 'cover.jpg')
  return form
}

/**
 * Has a file kept for a question, and tells meanwhile which part of it has left. Rejects when that
 * fails, and when `request` is aborted.
 */
export async function uploadFile(
  form: FormData,
  request: XMLHttpRequest,
  onProgress: (part: number) => void,
): Promise<UploadedFile> {
  let waiting: number | undefined
  function wait() {
    clearTimeout(waiting)
    waiting = window.setTimeout(() => request.abort(), PATIENCE)
  }
  request.upload.onprogress = ({ loaded, total }) => {
    wait()
    onProgress(loaded / total)
  }
  const { SUB_DOMAIN = '' } = useAppStore().getSiteConfig() ?? {}
  request.open('POST', `${SUB_DOMAIN}/inquiryapi/public/uploadFile`)
  wait()
  await new Promise((ended) => {
    request.onloadend = ended
    request.send(form)
  })
  clearTimeout(waiting)

  if (request.status !== 200) throw new Error(`HTTP ${request.status}`)
  const { status, data } = JSON.parse(request.responseText)
  if (status !== 200 || !data?.annexId) throw new Error('The file was not accepted')
  return data
}
