import type { Page } from './pages'
import { showToast } from './screens'

/** Shows a toast when the user opens a `tel:` link. */
export function interceptPhoneLinks({ navigation }: Page) {
  navigation?.addEventListener('navigate', (event) => {
    const [, number] = /^tel:(.+)/.exec(event.destination.url) ?? []
    if (!number) return
    event.preventDefault() // otherwise the browser shows a dialog that blocks the page
    showToast(`拨打 ${number}`)
  })
}
