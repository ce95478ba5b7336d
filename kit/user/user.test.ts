import { beforeEach, expect, test, vi } from 'vitest'
import type { QvBridge } from '../host'

interface Question {
  goLogin: boolean
  success: (user: object) => void
}

/** What the page under test has asked; those before it may still ask again. */
let questions: Question[] = []

/** A page has one reader, so each test gets a fresh page. */
async function load(agent = 'MediaConvergenceVelmor') {
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue(agent)
  const { VelmorClient } = await import('../signing')
  const { on } = await import('../utils/events')
  const asked = (questions = [] as Question[])
  const qv = { getUserInfo: (question: Question) => asked.push(question) }
  VelmorClient.init({ qv: qv as unknown as QvBridge, clientSign: { key: '', offset: '' } })
  const changes: unknown[] = []
  on('userChange', (user) => changes.push(user))
  return { ...(await import('./index')), VelmorClient, changes }
}

const person = (id: string) => ({ id, info: { id } })
const settled = () => new Promise((later) => setTimeout(later))

/** Answers what was asked last. */
async function answer(user: object) {
  questions.pop()!.success(user)
  await settled()
}

/** Another window covers the app, or no longer does. */
async function cover(is: boolean) {
  vi.spyOn(document, 'hidden', 'get').mockReturnValue(is)
  document.dispatchEvent(new Event('visibilitychange'))
  await settled()
}

beforeEach(() => {
  vi.resetModules()
})

test('the host is asked at each show, and pages hear when it names somebody else', async () => {
  const { syncUser, user, VelmorClient, changes } = await load()
  const started = syncUser()
  await answer(person('a'))
  await started
  expect(user.value).toEqual(person('a'))

  for (const next of [person('a'), person('b'), {}]) {
    await cover(true)
    await cover(false)
    await answer(next)
  }
  expect(changes).toEqual([person('b'), {}])
  expect(VelmorClient.state.userId).toBe('')
})

test('pages that went on without a reader hear who it is', async () => {
  vi.useFakeTimers()
  const { syncUser, changes } = await load()
  const started = syncUser()
  await vi.advanceTimersByTimeAsync(3000)
  await started
  questions.pop()!.success(person('a'))
  await vi.advanceTimersByTimeAsync(0)
  expect(changes).toEqual([person('a')])
  vi.useRealTimers()
})

test('whom the host names only when a request is tried again, pages hear of, too', async () => {
  const { syncUser, user, VelmorClient, changes } = await load()
  Object.assign(VelmorClient.initOptions.qv, {
    getClientSign: ({ success }: { success: () => void }) => success(),
  })
  const started = syncUser()
  await answer({})
  await started
  await expect(VelmorClient.useState()).rejects.toThrow()

  const again = VelmorClient.useState().catch(() => {})
  await answer(person('a'))
  await again
  expect(user.value).toEqual(person('a'))
  expect(changes).toEqual([person('a')])
})

test('whom the host names late is not taken for who is logged in now, unless nobody else was named', async () => {
  const { fetchUser, user } = await load()
  for (let times = 0; times < 3; times++) void fetchUser()
  const [first, second, lost] = questions.splice(0)
  second!.success(person('second'))
  first!.success(person('first'))
  await settled()
  expect(lost).toBeDefined()
  expect(user.value).toEqual(person('second'))
})

test.each([
  [{}, '王秀兰'],
  [{ name: '兰姐' }, '兰姐'],
])('of whom the host tells %j beside the member record, the name is %s', async (told, name) => {
  const { setUser, user } = await load()
  setUser({ ...told, id: 'a', info: { id: 'a', username: '王秀兰', headimg: 'wang.jpg' } })
  expect(user.value).toMatchObject({ name, avatar: 'wang.jpg' })
})

test('who is logged in goes on at once', async () => {
  const { requireUser, setUser } = await load()
  setUser(person('a'))
  expect(await requireUser()).toMatchObject({ id: 'a' })
  expect(questions).toEqual([])
})

test.each([
  ['logs in', person('a'), true],
  ['gives up', {}, true],
  ['gives up, of which the host says nothing', {}, false],
])('a tap that needs a login waits for it: the reader %s', async (_, reader, isTold) => {
  const { requireUser, changes } = await load()
  const tap = requireUser()
  await settled()
  await answer({})
  expect(questions).toMatchObject([{ goLogin: true }])
  if (isTold) await answer(reader)
  else {
    await cover(true)
    await cover(false)
  }
  await answer(reader)
  expect(await tap).toEqual('id' in reader ? reader : undefined)
  expect(changes).toHaveLength('id' in reader ? 1 : 0)
})

test('a silent host ends the tap', async () => {
  vi.useFakeTimers()
  const { requireUser } = await load()
  const tap = requireUser()
  await vi.advanceTimersByTimeAsync(10_000)
  expect(await tap).toBeUndefined()
  vi.useRealTimers()
})

test('outside the host people log in where the app has them', async () => {
  const { syncUser, requireUser, setUser } = await load('Chrome')
  expect(await requireUser()).toBeUndefined()
  syncUser({ logIn: async () => setUser({ id: 'a' }) })
  expect(await requireUser()).toEqual({ id: 'a' })
  expect(questions).toEqual([])
})
