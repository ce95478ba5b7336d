/*
 * Opens dialogs and changes the logged-in user under them. `confirm` remembers the user's id when
 * it opens, so the tests set the user before the call; a guest has no id to compare, so a login
 * doesn't cancel.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { setUser } from '../user'
import { confirm } from './confirm'

vi.mock('../pages/navigation', () => ({
  getCurrentEntry: () => ({ pageIndex: 0 }),
  registerOverlay: () => () => {},
}))

const findButton = (name: string) =>
  [...document.querySelectorAll('button')].find((button) => button.textContent === name)!

beforeEach(() => setUser({}))

test.each([
  ['logs out', {}],
  ['is replaced by another one', { id: 'b' }],
])('the dialog is cancelled when the user %s', async (_, nextUser) => {
  setUser({ id: 'a' })
  const isConfirmed = confirm('手机号138****0002已绑定到其他账号，是否合并当前账号')
  setUser(nextUser)
  expect(await isConfirmed).toBe(false)
})

test('a guest who logs in can still confirm', async () => {
  const isConfirmed = confirm('是否删除?')
  setUser({ id: 'a' })
  // Leaves time for the user watcher to run and for the button to be rendered.
  await new Promise((resolve) => setTimeout(resolve, 50))
  findButton('确认').click()
  expect(await isConfirmed).toBe(true)
})
