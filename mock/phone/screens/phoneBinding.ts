import { loadAccounts } from '../accounts'
import { createElement } from '../dom'
import { closeScreen, createScreen, openScreen } from '../screens'
import { getEdition, state } from '../state'
import './login.css'

/** Phone number of the mock phone. */
const PHONE_NUMBER = '13900010009'

/** Opens a screen where the user adds the number of this phone to the account. */
export function openPhoneBinding() {
  async function bindPhoneNumber() {
    await fetch(`${getEdition().serverUrl}/native/phone`, {
      method: 'POST',
      headers: { 'content-type': 'application/json' },
      body: JSON.stringify({ id: state.userId, phone: PHONE_NUMBER }),
    })
    await loadAccounts()
    closeScreen(screen)
  }
  const screen = createScreen(
    { title: '绑定手机号' },
    createElement(
      'div',
      { className: 'login' },
      createElement('h2', {}, '绑定手机号'),
      createElement('p', {}, `本机号码 ${PHONE_NUMBER}`),
      createElement(
        'button',
        { className: 'person', onclick: bindPhoneNumber },
        createElement('b', {}, '一键绑定'),
      ),
    ),
  )
  openScreen(screen)
}
