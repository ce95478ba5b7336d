import { beforeEach, expect, test, vi } from 'vitest'
import { setUser } from '../user'
import { confirm } from './confirm'

vi.mock('../pages/navigation', () => ({
  currentStep: () => ({ position: 0 }),
  registerOverlay: () => () => {},
}))

const button = (name: string) =>
  [...document.querySelectorAll('button')].find((one) => one.textContent === name)!

beforeEach(() => setUser({}))

test.each([
  ['logs out', {}],
  ['makes way for another', { id: 'b' }],
])('a question about the account of who %s is taken back', async (_, next) => {
  setUser({ id: 'a' })
  const answer = confirm('手机号138****0002已绑定到其他账号，是否合并当前账号')
  setUser(next)
  expect(await answer).toBe(false)
})

test('who only then logs in can still answer', async () => {
  const answer = confirm('是否删除?')
  setUser({ id: 'a' })
  await new Promise((later) => setTimeout(later, 50))
  button('确认').click()
  expect(await answer).toBe(true)
})
