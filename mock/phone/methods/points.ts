import { openPlaceholder } from '../screens/placeholder'
import { openTask } from '../screens/task'
import { openVerification } from '../screens/verification'
import type { HostMethods } from './index'

export default {
  /** Reports an action of the user that can earn points. The mock host only logs it. */
  addIntegral({ code }: { code: string }) {
    if (!code) throw new Error('缺少 code')
  },
  /** Reports an action of the user for statistics. The mock host only logs it. */
  cloudTrackingPoint({ eventCode, type, lesseeId, appId }: Record<string, string>) {
    if (!eventCode) throw new Error('缺少 eventCode')
    // Only the event `information` of type `shop` contains the ids of a shop. All other events belong to the
    // shop of the edition.
    const needsShop = type === 'shop' && eventCode === 'information'
    if (needsShop && ![lesseeId, appId].every((id) => /^[0-9a-f]{32}$/.test(id ?? ''))) {
      throw new Error('缺少 lesseeId 或 appId')
    }
    return { status: 200 }
  },
  /** Opens a native page. `type` is its number, or its alias with a prefix, such as `alias-sign`. */
  openClientPage({ type }: { type: number | string }) {
    const [, alias] = /^alias-(.+)$/.exec(String(type)) ?? []
    if (type === 4) openVerification()
    else if (alias || type === 6) openTask(alias ?? '')
    else openPlaceholder(`客户端页面 ${type}`, '')
  },
} satisfies HostMethods
