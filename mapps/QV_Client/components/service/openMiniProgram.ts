import { isInHost } from 'kit/host/env'
import { toast } from 'kit/ui/toast'
import { qv } from '#host'
import { openProgram, opensPrograms } from '#utils/weChatProgram'

/** Opens a service that is a mini program, where the reader is able to. */
export function openMiniProgram(service: { miniAppId?: string }) {
  if (isInHost()) qv.openMiniProgram({ data: service })
  else if (opensPrograms()) openProgram({ appId: service.miniAppId ?? '' })
  else toast('请在客户端内使用这项服务')
}
