/*
 * Checks how the user module reacts to a fake host bridge, from the first sync to the login of a
 * guest. Each test calls `loadPage` for fresh modules; `getUserInfo` calls then land in
 * `requests`, where the test answers them or leaves them open. The `userChange` events that follow
 * are collected in `changes`. Tests with fake timers advance the clock instead of using
 * `flushPromises`, which would hang on its own timeout.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import type { QvBridge } from '../host'

interface UserRequest {
  goLogin: boolean
  success: (user: object) => void
}

/** Requests of the page under test that the host hasn't answered yet. */
let requests: UserRequest[] = []

/** Loads the modules anew, because they keep the user of the page. */
async function loadPage(userAgent = 'MediaConvergenceVelmor') {
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue(userAgent)
  const { VelmorClient } = await import('../signing')
  const { onAppEvent } = await import('../utils/appEvents')
  const pageRequests: UserRequest[] = [] // pages of earlier tests may still send requests
  requests = pageRequests
  const qv = { getUserInfo: (request: UserRequest) => pageRequests.push(request) }
  VelmorClient.init({ qv: qv as unknown as QvBridge, clientSign: { key: '', offset: '' } })
  const changes: unknown[] = []
  onAppEvent('userChange', (user) => changes.push(user))
  // Comes from the same module registry as the imports above, so `index` registers `setUser` on
  // this `VelmorClient` and emits to this listener.
  return { ...(await import('./index')), VelmorClient, changes }
}

/**
 * `fillProfile` adds `name` and `avatar` as `undefined` to such a user, which `toEqual` ignores.
 */
const createUser = (id: string) => ({ id, info: { id } })
const flushPromises = () => new Promise((resolve) => setTimeout(resolve))

async function answerLastRequest(user: object) {
  // Takes the newest request; older ones stay in the queue.
  requests.pop()!.success(user)
  await flushPromises()
}

async function setPageHidden(isHidden: boolean) {
  vi.spyOn(document, 'hidden', 'get').mockReturnValue(isHidden)
  document.dispatchEvent(new Event('visibilitychange'))
  await flushPromises()
}

beforeEach(() => {
  // Without this, `user` and `isStarting` would carry over from the previous test.
  vi.resetModules()
})

test('asks the host for the user each time the page is shown, and emits an event if it is another one', async () => {
  const { syncUser, user, VelmorClient, changes } = await loadPage()
  const synced = syncUser()
  await answerLastRequest(createUser('a'))
  await synced
  expect(user.value).toEqual(createUser('a'))

  // The same `a` emits nothing, while `b` and then the guest `{}` change the id. The very first
  // `a` emits nothing either, as `isStarting` was still true.
  for (const nextUser of [createUser('a'), createUser('b'), {}]) {
    // The watcher of `isAppVisible` runs only on a change, so the page must be hidden before it is
    // shown.
    await setPageHidden(true)
    await setPageHidden(false)
    await answerLastRequest(nextUser)
  }
  expect(changes).toEqual([createUser('b'), {}])
  expect(VelmorClient.state.userId).toBe('')
})

test('emits an event for the first user if the page has already started without one', async () => {
  vi.useFakeTimers()
  const { syncUser, changes } = await loadPage()
  const synced = syncUser()
  await vi.advanceTimersByTimeAsync(3000)
  await synced
  // `syncUser` has stopped waiting after 3 s, so `isStarting` is false and `a` counts as a change
  // from the guest.
  requests.pop()!.success(createUser('a'))
  await vi.advanceTimersByTimeAsync(0)
  expect(changes).toEqual([createUser('a')])
  vi.useRealTimers()
})

test('emits an event if the host returns another user while a request is retried', async () => {
  const { syncUser, user, VelmorClient, changes } = await loadPage()
  Object.assign(VelmorClient.initOptions.qv, {
    getClientSign: ({ success }: { success: () => void }) => success(),
  })
  const synced = syncUser()
  await answerLastRequest({})
  await synced
  await expect(VelmorClient.useState()).rejects.toThrow()

  const retry = VelmorClient.useState().catch(() => {})
  // This request comes from `useState`, not from `fetchUser`; its answer still has to reach
  // `setUser`.
  await answerLastRequest(createUser('a'))
  await retry
  expect(user.value).toEqual(createUser('a'))
  expect(changes).toEqual([createUser('a')])
})

test('ignores an answer of the host that arrives after the answer to a later request', async () => {
  const { fetchUser, user } = await loadPage()
  for (let count = 0; count < 3; count++) void fetchUser()
  // The second answer counts although the third request is still open; the first one then comes
  // too late.
  const [first, second, unanswered] = requests.splice(0)
  second!.success(createUser('second'))
  first!.success(createUser('first'))
  await flushPromises()
  expect(unanswered).toBeDefined()
  expect(user.value).toEqual(createUser('second'))
})

test.each([
  [{}, '王秀兰'],
  [{ name: '兰姐' }, '兰姐'],
])(
  'completes a user with the fields %j from the member record: the name is %s',
  async (fields, name) => {
    const { setUser, user } = await loadPage()
    setUser({ ...fields, id: 'a', info: { id: 'a', username: '王秀兰', headimg: 'wang.jpg' } })
    expect(user.value).toMatchObject({ name, avatar: 'wang.jpg' })
  },
)

test('requireUser returns a logged-in user without asking the host', async () => {
  const { requireUser, setUser } = await loadPage()
  setUser(createUser('a'))
  expect(await requireUser()).toMatchObject({ id: 'a' })
  expect(requests).toEqual([])
})

test.each([
  ['logs in', createUser('a'), true],
  ['cancels', {}, true],
  ['cancels, and the host does not answer', {}, false],
])('requireUser opens the login and waits until the user %s', async (_, nextUser, isAnswered) => {
  const { requireUser, changes } = await loadPage()
  const requiredUser = requireUser()
  await flushPromises()
  // Answers the plain read with which `logIn` checks for a user before it opens the login.
  await answerLastRequest({})
  expect(requests).toMatchObject([{ goLogin: true }])
  if (isAnswered) {
    // This answer only ends the wait; `user` is set by the read that follows.
    await answerLastRequest(nextUser)
  } else {
    await setPageHidden(true)
    await setPageHidden(false)
  }
  // Answers the final `fetchUser`. If the login request was never answered, it is still in the
  // queue below this one.
  await answerLastRequest(nextUser)
  expect(await requiredUser).toEqual('id' in nextUser ? nextUser : undefined)
  // The guest answer has already made the user known, so `a` counts as a change even though
  // `syncUser` never ran.
  expect(changes).toHaveLength('id' in nextUser ? 1 : 0)
})

test('requireUser returns undefined if the host never answers', async () => {
  vi.useFakeTimers()
  const { requireUser } = await loadPage()
  const requiredUser = requireUser()
  await vi.advanceTimersByTimeAsync(10_000)
  expect(await requiredUser).toBeUndefined()
  vi.useRealTimers()
})

test('outside the host, requireUser uses the login of the app', async () => {
  const { syncUser, requireUser, setUser } = await loadPage('Chrome')
  // No `logIn` has been passed yet, so the guest stays a guest.
  expect(await requireUser()).toBeUndefined()
  // Needs no `await`: `syncUser` stores `logIn` before it first waits.
  syncUser({ logIn: async () => setUser({ id: 'a' }) })
  expect(await requireUser()).toEqual({ id: 'a' })
  expect(requests).toEqual([])
})
