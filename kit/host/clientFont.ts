import { applyFont, applyFontData } from './boot'
import { callNative } from './call'
import { SdkLogger } from './channel'
import { isInHost, isIos } from './env'
import type { Answered } from './operations'
import type { CustomAnswer } from './types'

/** Shows the whole page in the host's font. */
export function initClientFont({ success }: Answered<{ status: boolean }> = {}) {
  if (!isInHost()) return
  if (!isIos()) {
    applyFont('client_font/custom.TTF', { everywhere: true })
    return success?.({ status: true })
  }
  // On iOS the host hands over the file itself.
  callNative<CustomAnswer<'initClientFont'>>({
    actionName: 'initClientFont',
    success: ({ data, type }) => {
      const status = data ? install(data, type) : undefined
      if (status !== undefined) success?.({ status })
    },
  })
}

/** Tells whether the font stands; nothing when `data` holds none. */
function install(data: string, type: string) {
  try {
    if (applyFontData(data, type)) return true
    SdkLogger.print('qv.initClientFont: data 不是有效的 base64 字符串')
  } catch {
    SdkLogger.print('initClientFont: 初始化客户端字体失败')
    return false
  }
}
