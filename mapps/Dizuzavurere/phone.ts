import { promisify, type HostLocation } from 'kit/host'
import { isInHost } from 'kit/host/env'
import { toast } from 'kit/ui/toast'
import { qv } from '#host'
import { openAddress } from '#links'

/** Calls a number, which the phone offers first. */
export function callNumber(number: string) {
  if (!isInHost()) {
    location.href = `tel:${number}`
    return
  }
  const data = { phoneNumber: number } // older hosts look for it there
  qv.makeCall({ ...data, tel: number, mobile: number, data })
}

/** Opens a document in the phone's own viewer. */
export function openDocument(path: string) {
  if (isInHost()) qv.execCustomMethod('previewFile', { path })
  else openAddress(path)
}

/** Opens the host's own scanner, which knows itself what to do with a code. */
export function scanCode() {
  if (isInHost()) qv.execCustomMethod('scanQRCode', { type: 'main' })
  else toast('当前环境暂不支持扫码')
}

/**
 * Where the phone is. Rejects when it doesn't tell within 20 seconds.
 *
 * @param message says to people what it is for
 */
export const askPosition = (message: string) =>
  promisify<HostLocation>(
    (success) => qv.execCustomMethod('getLocation', { message, success }),
    20_000,
  )
