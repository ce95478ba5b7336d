import { readAccounts } from '../accounts'
import { make } from '../dom'
import { close, empty, show, titled, toast } from '../screens'
import { edition, state } from '../state'

/** Where members prove who they are. */
export function openVerification() {
  const done = make('button', { className: 'primary' }, '完成认证')
  done.style.marginTop = '24px'
  done.onclick = async () => {
    done.disabled = true
    await fetch(`${edition().subDomain}/native/verify`, {
      method: 'POST',
      headers: { 'content-type': 'application/json' },
      body: JSON.stringify({ userId: state.user }),
    })
    await readAccounts()
    toast('认证成功')
    close(screen)
  }
  const screen = titled(
    { title: '实名认证' },
    empty('person', '核对姓名和身份证号，再对准屏幕眨眨眼。', done),
  )
  show(screen)
}
