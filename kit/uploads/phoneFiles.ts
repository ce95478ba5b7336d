import { throwIfRejected } from '../api/responses'
import { promisify, openOnce, type ChosenImage, type ChosenVideo, type QvBridge } from '../host'
import type { HttpCall } from '../http'
import { base64ToFile } from './base64ToFile'

/**
 * Represents a file on the phone that the host app uploads itself. The page only knows its path and, for an
 * image, may have a thumbnail.
 */
export type PhoneFile = File & { phonePath?: string }

/** @param thumbnail as Base64 */
export const createPhoneFile = (phonePath: string, thumbnail = ''): PhoneFile =>
  Object.assign(new File([base64ToFile(thumbnail)], 'file'), { phonePath })

/** Returns the file's path on the phone; `undefined` for a file that was selected in a browser. */
export const phonePathOf = (file: PhoneFile) => file.phonePath

let pickerCount = 0

/**
 * Opens one of the host app's own pickers and resolves with its result. If another picker has been opened in
 * the meantime, the promise stays pending: a late result could add images to a video, or more images than
 * allowed.
 *
 * @param name identifies the picker, so that a double tap opens it only once
 * @param open opens the picker with a callback for its result
 */
export const openPhonePicker = <Result>(
  name: string,
  open: (success: (result?: Result) => void) => void,
) =>
  promisify<Result | undefined>((resolve) =>
    openOnce(name, () => {
      pickerCount++
      const pickerNumber = pickerCount
      open((result) => {
        if (pickerNumber === pickerCount) resolve(result)
      })
    }),
  )

/** Lets the user select images on the phone. Returns an empty array if they cancel. */
export async function pickPhoneImages(qv: QvBridge, maxCount: number) {
  const selection = await openPhonePicker<{ list?: ChosenImage[] }>('images', (success) =>
    qv.chooseImage({ count: maxCount, success }),
  )
  return (selection?.list ?? []).slice(0, maxCount)
}

/** Lets the user select a video on the phone. Returns `undefined` if they cancel. */
export async function pickPhoneVideo(qv: QvBridge) {
  const video = await openPhonePicker<ChosenVideo>('video', (success) =>
    qv.chooseVideo({ success }),
  )
  return video?.path ? video : undefined
}

const IMAGE_TIMEOUT = 60_000
const VIDEO_TIMEOUT = 30 * 60_000

/**
 * Lets the host app upload a file and returns the server's response. Rejects if there is no response in time,
 * or if the server rejects the file.
 *
 * @param upload starts the upload with a callback for the response
 * @param onStart gets a function that makes the promise reject at once. The upload itself continues, as the
 * host can't abort it.
 * @param parseResponse extracts the server's response from the host's answer, or throws if the server has
 * rejected the file
 */
export async function uploadViaHost<ServerResponse>(
  upload: (success: (response: ServerResponse) => void) => void,
  isVideo: boolean,
  onStart: HttpCall['onStart'] = () => {},
  parseResponse: (response: unknown) => unknown = throwIfRejected,
) {
  const aborted = new Promise<undefined>((resolve) => onStart(() => resolve(undefined)))
  const uploaded = promisify(upload, isVideo ? VIDEO_TIMEOUT : IMAGE_TIMEOUT)
  return parseResponse(await Promise.race([uploaded, aborted])) as ServerResponse
}
