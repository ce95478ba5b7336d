/*
 * Checks that `followHost` keeps the stored id and token in step with the user whom the host
 * names, by changing that user and reading storage at once, without waiting, as the watcher runs
 * synchronously.
 */
import { expect, test, vi } from 'vitest'
import { setUser } from 'kit/user'
import { getStorage, setStorage } from 'kit/utils/storage'
import { followHost } from '#launch'
import { forgetStores } from '#stores/defineStore'
import { useUserStore } from '#stores/user'

test('what the host names is the reader, and what opens doors to another one is dropped', () => {
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue('MediaConvergenceVelmor')
  forgetStores()
  setStorage('userId', 'first')
  setStorage('h5_token', 'of the first')
  setStorage('livePushList', '[{"address":"rtmp://push.example"}]')
  followHost()
  setUser({ id: 'first', info: { id: 'first', phoneNum: '13800138000' } })
  expect(useUserStore().userInfo).toMatchObject({ id: 'first', phone: '13800138000' })
  expect(getStorage('h5_token')).toBe('of the first')

  for (const [reader, id] of [
    [{ id: 'second', info: { id: 'second' } }, 'second'] as const,
    [{}, ''] as const,
  ]) {
    // Stored again in each round, as the change before has removed it. A reader without an id
    // counts as a change too.
    setStorage('h5_token', 'of another')
    setUser(reader)
    expect(['userId', 'h5_token'].map((key) => getStorage(key))).toEqual([id, ''])
  }
  // The list stays, marked with the reader who left it.
  expect(getStorage('livePushList')).toContain('"owner":"first"')
  expect(useUserStore().userInfo).toBeUndefined()
})
