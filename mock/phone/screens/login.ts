import { getLoadedAccount, type Account } from '../accounts'
import { createElement } from '../dom'
import { createIcon } from '../icons'
import { closeScreen, createScreen, openScreen } from '../screens'
import { getEdition, state, updateState } from '../state'
import './login.css'

/** Promise of the account that the user chooses. `undefined` while the login screen is closed. */
let pendingLogin: Promise<Account | undefined> | undefined

/**
 * Opens the login screen unless it is open already. Returns the account that the user chooses, or
 * `undefined` if the user closes the screen.
 */
export function openLogin() {
  pendingLogin ??= new Promise<Account | undefined>((resolve) => {
    const logIn = (account: Account) => () => {
      updateState({ userId: account.id })
      resolve(account)
      closeScreen(screen)
    }
    const createAccountButton = (account: Account) =>
      createElement(
        'button',
        { className: 'person', onclick: logIn(account) },
        account.headimg
          ? createElement('img', { src: account.headimg, alt: '' })
          : createIcon('person'),
        createElement('b', {}, account.username || '未命名'),
        createElement(
          'small',
          {},
          account.phoneNum.replace(/(?<=^\d{3})\d{4}/, '****') || '未绑定手机号',
        ),
      )
    const accountList = createElement('div')
    const updateAccountList = () =>
      accountList.replaceChildren(...state.accounts.map(createAccountButton))
    const screen = createScreen(
      { title: '登录' },
      createElement(
        'div',
        { className: 'login' },
        createElement('h2', {}, `欢迎来到${getEdition().name}`),
        createElement('p', {}, '选择一个账号登录'),
        accountList,
      ),
    )
    screen.addEventListener('close', () => resolve(undefined))
    updateAccountList()
    void getLoadedAccount().then(updateAccountList) // the accounts may still be loading
    openScreen(screen)
  }).finally(() => {
    pendingLogin = undefined
  })
  return pendingLogin
}
