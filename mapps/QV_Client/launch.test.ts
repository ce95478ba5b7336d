import { createPinia, setActivePinia } from 'pinia'
import { expect, test, vi } from 'vitest'
import { getStorage, setStorage } from 'kit/storage'
import { readHostUser } from '#launch'
import { useUserStore } from '#stores/user'

const getUserInfo = vi.hoisted(() => vi.fn())
vi.mock('#host', () => ({ qma: { qv: { getUserInfo } } }))

test('whom the host names late is not taken for who is logged in now', () => {
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue('MediaConvergenceVelmor')
  setActivePinia(createPinia())
  setStorage('h5_token', 'of the first')
  readHostUser()
  readHostUser()
  const [first, second] = getUserInfo.mock.calls.map(([{ success }]) => success)
  second({ id: 'second', info: { id: 'second' } })
  first({ id: 'first', info: { id: 'first' } })

  expect(useUserStore().userInfo).toMatchObject({ id: 'second' })
  expect(getStorage('userId')).toBe('second')
  expect(getStorage('h5_token')).toBe('')
})
