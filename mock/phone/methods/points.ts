import { openNative } from '../screens/native'
import { openTask } from '../screens/task'
import { openVerification } from '../screens/verification'
import type { Methods } from './index'

export default {
  // What readers did, for points and for statistics: the log keeps it.
  addIntegral({ code }: { code: string }) {
    if (!code) throw new Error('缺少 code')
  },
  cloudTrackingPoint({ eventCode, type, lesseeId, appId }: Record<string, string>) {
    if (!eventCode) throw new Error('缺少 eventCode')
    // A complete profile counts at a shop that the page names; all else at the edition's own.
    const namesShop = type === 'shop' && eventCode === 'information'
    if (namesShop && ![lesseeId, appId].every((id) => /^[0-9a-f]{32}$/.test(id ?? ''))) {
      throw new Error('缺少 lesseeId 或 appId')
    }
    return { status: 200 }
  },
  /** `type` is a number, or "alias-" and the alias of a page. */
  openClientPage({ type }: { type: number | string }) {
    const [, alias] = /^alias-(.+)$/.exec(String(type)) ?? []
    if (type === 4) openVerification()
    else if (alias || type === 6) openTask(alias ?? '')
    else openNative(`客户端页面 ${type}`, '')
  },
} satisfies Methods
