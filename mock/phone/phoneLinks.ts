import type { Page } from './pages'
import { showToast } from './screens'

/** Shows a toast when the user opens a `tel:` or `mailto:` link. */
export function interceptPhoneLinks({ navigation }: Page) {
  navigation?.addEventListener('navigate', (event) => {
    const [, type, recipient] = /^(tel|mailto):(.+)/.exec(event.destination.url) ?? []
    if (!recipient) return
    event.preventDefault() // otherwise the browser shows a dialog that blocks the page
    showToast(`${type === 'tel' ? '拨打' : '写邮件给'} ${recipient}`)
  })
}
