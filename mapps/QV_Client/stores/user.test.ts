/*
 * Checks the user store from login to logout: what it shows, what it leaves in storage, and how it
 * deals with the host and the server. The phone is encoded with base64 in storage and in the
 * server's records but readable in `userInfo`, so many checks compare the two forms. Requests end
 * in the mocked `post`, while storage is the real one.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import type { QvBridge } from 'kit/host'
import { VelmorClient } from 'kit/signing'
import { setUser } from 'kit/user'
import { getStorage, setStorage } from 'kit/utils/storage'
import { forgetStores } from '#stores/defineStore'
import { useUserStore } from '#stores/user'

const post = vi.hoisted(() => vi.fn())
vi.mock('#http', () => ({ apiClient: { post, get: vi.fn() } }))

const PHONE = '13800138000'
const reader = { id: 'a', username: '林晓', phone: btoa(PHONE) }

// Storage is cleared along with the stores, or a login kept by one test would greet the next.
// Requests succeed here by default, with a body that has no list.
beforeEach(() => {
  localStorage.clear()
  forgetStores()
  post.mockReset().mockResolvedValue([{ status: '200' }, undefined])
})

test('a login is kept as it came, and shown with its phone; nothing of it outlives the logout', () => {
  const store = useUserStore()
  // Left over from somebody else; `finishLogin` must drop it, or the new reader would go on with a
  // foreign token.
  setStorage('tokenInfo', { utoken: 'of the reader before' })
  store.finishLogin(reader)
  expect(getStorage('user')).toEqual(reader)
  expect(getStorage('tokenInfo')).toBe('')
  expect(store.userInfo).toEqual({ ...reader, phone: PHONE })

  setStorage('tokenInfo', { utoken: 'own' })
  store.followMediaList = ['m1']
  store.exitLogin()
  // A second logout must do no harm.
  store.exitLogin()
  expect([getStorage('user'), getStorage('tokenInfo')]).toEqual(['', ''])
  expect([store.userInfo, store.followMediaList]).toEqual([undefined, []])
})

// All but the third are valid base64 even when plain, so `atob` would turn them into garbage
// instead of failing. Whether a phone is encoded can't be told by trying to decode it.
test.each([[PHONE], ['12345678'], ['138****8000'], ['+86 138 0013 8000']])(
  'the phone %s is read once, enciphered or not',
  (phone) => {
    const store = useUserStore()
    store.updateUserInfo({ id: 'a', phone: btoa(phone) })
    store.userInfo!.username = '新名字'
    // Hands the store its own record back, whose phone is already readable and must not be decoded
    // again.
    store.updateUserInfo(store.userInfo)
    expect(store.userInfo).toEqual({ id: 'a', username: '新名字', phone })
    store.updateUserInfo({ id: 'a', phone })
    // The name is gone, as an update replaces the whole record instead of merging into it.
    expect(store.userInfo).toEqual({ id: 'a', phone })
  },
)

test('whom the host names without their record is logged in all the same', () => {
  setUser({ id: 'a' })
  expect(useUserStore().userInfo).toEqual({ id: 'a', phone: '' })
})

test('the list of followed accounts keeps step with the reader', async () => {
  const store = useUserStore()
  store.updateUserInfo(reader)
  post.mockResolvedValueOnce([{ status: '200', list: ['m1'] }, undefined])
  await store.getFollowSubScribeMediaList()
  // m1 is in the list already and must not appear twice; likewise, unfollowing m3 below, which
  // isn't there, changes nothing.
  await store.addSubscribe('m1')
  await store.addSubscribe('m2')
  expect(await store.delSubscribe('m3')).toEqual({ status: '200' })
  await store.delSubscribe('m1')
  // Succeeds, yet m4 is not expected in the list afterwards.
  await store.addSubscribe2('m4')
  // From here on requests fail, so neither the two changes nor the reload may touch the list,
  // which stays at m2.
  post.mockResolvedValue([undefined, {}])
  expect(await store.addSubscribe('m5')).toBeUndefined()
  await store.delSubscribe('m2')
  await store.getFollowSubScribeMediaList()
  expect(store.followMediaList).toEqual(['m2'])

  post.mockResolvedValue([{ status: '200', list: ['m1'] }, undefined])
  // Asked for a, but answered after b has logged in, so it must not fill b's list.
  const late = store.getFollowSubScribeMediaList()
  store.updateUserInfo({ id: 'b' })
  await late
  expect(store.followMediaList).toEqual([])
})

test('the host is asked who is logged in, and lets people log in where that is wanted', async () => {
  const store = useUserStore()
  store.updateUserInfo()
  // Outside the host there is nobody to ask, even if a login is wanted.
  await expect(store.getUserInfoByClient(true)).rejects.toThrow('未登录')

  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue('MediaConvergenceVelmor')
  // The host knows nobody until it is called with `goLogin`; from then on it names the reader in
  // every answer.
  let answer = {}
  const getUserInfo = vi.fn(({ goLogin, success }) => {
    if (goLogin) answer = { id: 'a', info: reader }
    success(answer)
  })
  const qv = { getUserInfo } as unknown as QvBridge
  VelmorClient.init({ qv, clientSign: { key: '', offset: '' } })
  // Without `goLogin`, an empty answer is an error and no login is shown.
  await expect(store.getUserInfoByClient()).rejects.toThrow('未登录')
  expect(await store.getUserInfoByClient(true)).toMatchObject({ id: 'a', phone: PHONE })
  expect(await store.getUserInfoByClient()).toMatchObject({ id: 'a' })
})

test('what a reader changed outlives a reload where no host keeps it', async () => {
  const store = useUserStore()
  store.finishLogin(reader)
  await store.refreshUser('a', { username: '晓雨' })
  await store.refreshUser('a', { phone: '13900139000' })
  // Meant for b while a is logged in, so it is ignored.
  await store.refreshUser('b', { username: '前一位读者' })
  expect(store.userInfo).toEqual({ id: 'a', username: '晓雨', phone: '13900139000' })
  // The new phone is encoded again for storage, though it was passed in readable form.
  expect(getStorage('user')).toEqual({ id: 'a', username: '晓雨', phone: btoa('13900139000') })
})

test('passwords leave as digests', async () => {
  const store = useUserStore()
  const digest = '202cb962ac59075b964b07152d234b70'
  await store.modifyPassword('123', '123')
  await store.findBackPassword(PHONE, '123', '1')
  await store.findBackPasswordByNonce(PHONE, '123', '1')
  // Compares the bodies of all requests in order; the nonce goes out as it was given.
  expect(post.mock.calls.map(([, body]) => body)).toEqual([
    { oldPass: digest, newPass: digest },
    { phone: PHONE, pass: digest, nonce: '1' },
    { phone: PHONE, pass: digest, nonce: '1' },
  ])
})
