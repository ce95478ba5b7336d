import { onScopeDispose } from 'vue'
import { openConsole } from 'kit/host/debugConsole'
import { toast } from 'kit/ui/toast'

const TAPS = 10
/** Milliseconds after which taps begin anew. */
const PAUSE = 1000

/** Brings up the debug console, once, for who knows where to tap and how often. */
export function useHiddenConsole() {
  let count = 0
  let isOpen = false
  let timer: number | undefined
  onScopeDispose(() => clearTimeout(timer))

  async function tap() {
    clearTimeout(timer)
    timer = window.setTimeout(() => {
      count = 0
    }, PAUSE)
    if (++count < TAPS) return
    count = 0
    if (isOpen) return
    isOpen = true
    await openConsole()
    toast('调试工具已开启')
  }
  return { tap }
}
