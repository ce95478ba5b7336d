import { readAccounts } from '../accounts'
import { make } from '../dom'
import { close, show, titled } from '../screens'
import { edition, state } from '../state'
import './login.css'

/** Number of the card in this phone. */
const OWN = '13900010009'

/** Lets whoever is logged in bind this phone's own number. */
export function bindOwnNumber() {
  async function bind() {
    await fetch(`${edition().subDomain}/native/phone`, {
      method: 'POST',
      headers: { 'content-type': 'application/json' },
      body: JSON.stringify({ id: state.user, phone: OWN }),
    })
    await readAccounts()
    close(screen)
  }
  const screen = titled(
    { title: '绑定手机号' },
    make(
      'div',
      { className: 'login' },
      make('h2', {}, '绑定手机号'),
      make('p', {}, `本机号码 ${OWN}`),
      make('button', { className: 'person', onclick: bind }, make('b', {}, '一键绑定')),
    ),
  )
  show(screen)
}
