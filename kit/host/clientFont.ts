import { applyBase64Font, applyFont } from './appearance'
import { callNative } from './callNative'
import { isInHost, isIos } from './env'
import { SdkLogger } from './messaging'
import type { WithSuccess } from './operations'
import type { CustomMethodResult } from './types'

/**
 * Sets the font of the page and all its elements to that of the host. Does nothing outside the host.
 * `success` isn't called if the host sends no font file.
 */
export function initClientFont({ success }: WithSuccess<{ status: boolean }> = {}) {
  if (!isInHost()) return
  if (!isIos()) {
    applyFont('client_font/custom.TTF', { allElements: true })
    return success?.({ status: true })
  }
  // On iOS the host sends the font file in its response.
  callNative<CustomMethodResult<'initClientFont'>>({
    actionName: 'initClientFont',
    success: ({ data, type }) => {
      const status = data ? tryToApplyFont(data, type) : undefined
      if (status !== undefined) success?.({ status })
    },
  })
}

/** Returns whether the font was applied, or `undefined` if `data` isn't Base64. */
function tryToApplyFont(data: string, type: string) {
  try {
    if (applyBase64Font(data, type)) return true
    SdkLogger.print('qv.initClientFont: data 不是有效的 base64 字符串')
  } catch {
    SdkLogger.print('initClientFont: 初始化客户端字体失败')
    return false
  }
}
