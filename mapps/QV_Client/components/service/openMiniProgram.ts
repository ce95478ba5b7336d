import { isInHost } from 'kit/env'
import { toast } from 'kit/toast'
import type { ServiceGroup } from '#api/service'
import { qv } from '#host'

/** What only WeChat's mini programs lend the page. */
interface Program {
  navigateToMiniProgram?: (options: { appId: string }) => void
}

/** Opens a service that is a mini program, where the reader is able to. */
export function openMiniProgram(service: ServiceGroup['serviceList'][number]) {
  const { wx } = window as { wx?: Program }
  if (isInHost()) qv.openMiniProgram({ data: service })
  else if (wx?.navigateToMiniProgram) wx.navigateToMiniProgram({ appId: service.miniAppId ?? '' })
  else toast('请在客户端内使用这项服务')
}
