/*
 * Stands in for an identity check with a single button, which posts the user's id to the edition's
 * server, reloads the accounts and closes the screen.
 */
import { loadAccounts } from '../accounts'
import { createElement } from '../dom'
import { closeScreen, createEmptyState, createScreen, openScreen, showToast } from '../screens'
import { getEdition, state } from '../state'

/** Opens a screen where users verify their identity. In the mock host a tap is enough. */
export function openVerification() {
  const verifyButton = createElement('button', { className: 'primary' }, '完成认证')
  verifyButton.style.marginTop = '24px'
  verifyButton.onclick = async () => {
    // Keeps a second tap from sending another request while this one runs.
    verifyButton.disabled = true
    await fetch(`${getEdition().serverUrl}/native/verify`, {
      method: 'POST',
      headers: { 'content-type': 'application/json' },
      body: JSON.stringify({ userId: state.userId }),
    })
    // Awaited before the toast, so the accounts are loaded again by the time users see the
    // message.
    await loadAccounts()
    showToast('认证成功')
    closeScreen(screen)
  }
  const screen = createScreen(
    { title: '实名认证' },
    createEmptyState('person', '核对姓名和身份证号，再对准屏幕眨眨眼。', verifyButton),
  )
  openScreen(screen)
}
