import { watchEffect } from 'vue'
import { callNative } from '../host/callNative'
import { usePage } from './pageHooks'

const DARK_TEXT = 1
const WHITE_TEXT = 2

const setStatusBarStyle = (statusBarStyle: number) =>
  callNative({ actionName: 'preferredStatusBarStyle', parameters: { statusBarStyle } })

/**
 * Makes the text of the phone's status bar white while the page is visible and `isDark` returns true.
 */
export function useLightStatusBar(isDark = () => true) {
  const { isVisible } = usePage()
  watchEffect((onCleanup) => {
    if (!isVisible.value || !isDark()) return
    setStatusBarStyle(WHITE_TEXT)
    onCleanup(() => setStatusBarStyle(DARK_TEXT))
  })
}
