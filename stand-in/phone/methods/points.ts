import { openNative } from '../screens/native'
import { openTask } from '../screens/task'
import type { Methods } from '.'

export default {
  // What readers did, for points and for statistics: the log keeps it.
  addIntegral({ code }: { code: string }) {
    if (!code) throw new Error('缺少 code')
  },
  cloudTrackingPoint({ eventCode }: { eventCode: string }) {
    if (!eventCode) throw new Error('缺少 eventCode')
  },
  /** `type` is a number, or "alias-" and the alias of a page. */
  openClientPage({ type }: { type: number | string }) {
    const [, alias] = /^alias-(.+)$/.exec(String(type)) ?? []
    if (alias || type === 6) openTask(alias ?? '')
    else openNative(`客户端页面 ${type}`, '')
  },
} satisfies Methods
