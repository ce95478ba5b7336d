import { knownAccount, type Account } from '../accounts'
import { make } from '../dom'
import { icon } from '../icons'
import { close, show, titled } from '../screens'
import { change, edition, state } from '../state'
import './login.css'

let asked: Promise<Account | undefined> | undefined

/** Lets somebody log in. Gives nobody when the screen is left without. */
export function askLogin() {
  asked ??= new Promise<Account | undefined>((done) => {
    const choose = (account: Account) => () => {
      change({ user: account.id })
      done(account)
      close(screen)
    }
    const people = make('div')
    const draw = () =>
      people.replaceChildren(
        ...state.accounts.map((account) =>
          make(
            'button',
            { className: 'person', onclick: choose(account) },
            account.headimg ? make('img', { src: account.headimg, alt: '' }) : icon('person'),
            make('b', {}, account.username || '未命名'),
            make(
              'small',
              {},
              account.phoneNum.replace(/(?<=^\d{3})\d{4}/, '****') || '未绑定手机号',
            ),
          ),
        ),
      )
    const screen = titled(
      { title: '登录' },
      make(
        'div',
        { className: 'login' },
        make('h2', {}, `欢迎来到${edition().name}`),
        make('p', {}, '选择一个账号登录'),
        people,
      ),
    )
    screen.addEventListener('close', () => done(undefined))
    draw()
    void knownAccount().then(draw) // the phone may just be reading them
    show(screen)
  }).finally(() => {
    asked = undefined
  })
  return asked
}
