import { isInHost } from 'kit/host/env'
import { toast } from 'kit/ui/toast'

/** Whether the host app is there, which alone can do this; says so when it isn't. */
export function isAppThere() {
  if (!isInHost()) toast('请在客户端内使用此功能')
  return isInHost()
}
