import { openNative } from '../screens/native'
import { openTask } from '../screens/task'
import type { Methods } from '.'

export default {
  /** `type` is a number, or "alias-" and the alias of a page. */
  openClientPage({ type }: { type: number | string }) {
    const [, alias] = /^alias-(.+)$/.exec(String(type)) ?? []
    if (alias || type === 6) openTask(alias ?? '')
    else openNative(`客户端页面 ${type}`, '')
  },
} satisfies Methods
