import { isInHost } from 'kit/env'
import { ask, type HostLocation } from 'kit/host'
import { toast } from 'kit/toast'
import { qv } from '#host'

/** Calls a number, which the phone offers first. */
export function callNumber(number: string) {
  if (isInHost()) qv.makeCall({ phoneNumber: number, tel: number, mobile: number })
  else location.href = `tel:${number}`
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
  ask<HostLocation>((success) => qv.execCustomMethod('getLocation', { message, success }), 20_000)
