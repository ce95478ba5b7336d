import { watchEffect } from 'vue'
import { callNative } from '../host/call'
import { usePage } from './pageHooks'

const DARK = 1
const LIGHT = 2

const draw = (statusBarStyle: number) =>
  callNative({ actionName: 'preferredStatusBarStyle', parameters: { statusBarStyle } })

/** Has the phone draw its clock light while the page shows a dark head under it. */
export function useLightStatusBar(isDark = () => true) {
  const { isVisible } = usePage()
  watchEffect((onCleanup) => {
    if (!isVisible.value || !isDark()) return
    draw(LIGHT)
    onCleanup(() => draw(DARK))
  })
}
