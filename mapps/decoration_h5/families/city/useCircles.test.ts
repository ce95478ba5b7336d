/*
 * Mounts useCircles in small apps against a mocked server whose state the tests change, and reads
 * back names with "+" for joined ones. Joining goes through toggleCircle, which reloads every
 * mounted list, so apps mounted side by side must agree afterwards.
 */
import { createApp } from 'vue'
import { beforeEach, expect, test, vi } from 'vitest'

/**
 * Mock factories are lifted above the imports, so the state they share has to be hoisted with
 * them.
 */
const server = vi.hoisted(() => ({ joined: ['2'], tellsMarks: true, sent: [] as string[] }))
const done = async (ids: string[]) => [{ status: 200, list: ids.map((id) => ({ id, userNum: 5 })) }]
vi.mock('kit/env', async (original) => ({ ...(await original<object>()), isInHost: () => true }))
vi.mock('kit/toast', () => ({ toast: vi.fn() }))
vi.mock('#host', () => ({ qv: {} }))
vi.mock('#reader', async () => {
  // Tests replace the whole value, which is enough for a shallow ref to set off the watcher in
  // useCircles.
  const user = (await import('vue')).shallowRef({ id: 'reader' })
  return { user, readerNamed: async () => {}, requireUser: async () => user.value }
})
vi.mock('#api/city', () => ({
  // Answers in reverse and without "gone", so that the order seen can only come from the chosen
  // list.
  batchGetPlateInfo: (ids: string) =>
    done(
      ids
        .split(',')
        .filter((id) => id !== 'gone')
        .reverse(),
    ),
  getPlateListByUser: async () => (server.tellsMarks ? done(server.joined) : [{ status: 500 }]),
  relatePlate: async (id: string) => {
    server.sent.push(id)
    server.joined.push(id)
    return [{ status: 200 }]
  },
}))
const { toggleCircle, useCircles } = await import('./useCircles')
const { user } = await import('#reader')

/**
 * A timer fires only after the pending promise callbacks, so the mocked answers have arrived by
 * then.
 */
const settle = () => new Promise((answered) => setTimeout(answered))
beforeEach(() => Object.assign(server, { joined: ['2'], tellsMarks: true, sent: [] }))

async function show(ids: string[]) {
  let found: ReturnType<typeof useCircles>
  const setup = () => {
    found = useCircles(ids.map((id) => ({ id, name: id })))
    return () => null
  }
  createApp({ setup }).mount(document.createElement('div'))
  await settle()
  return () => found.circles.value!.map(({ name, isJoin }) => name + (isJoin ? '+' : '')).join(' ')
}

test('chosen circles keep their order without those that are gone, and are joined everywhere at once', async () => {
  const words = await show(['3', 'gone', '2', '1'])
  const others = await show(['1', '2'])
  expect(words()).toBe('3 2+ 1')
  const circle = { id: '1', isJoin: false }
  // The second call finds the id still in the sending set and returns, hence a single request.
  await Promise.all([toggleCircle(circle), toggleCircle(circle)])
  expect(server.sent).toEqual(['1'])
  expect([words(), others()]).toEqual(['3 2+ 1+', '1+ 2+'])
})

test('marks that fail leave the former ones, but never those of somebody else', async () => {
  const words = await show(['1', '2'])
  // The join itself succeeds, but the marks read after it fail, so circle 1 stays unmarked and 2
  // keeps its former mark.
  server.tellsMarks = false
  await toggleCircle({ id: '1', isJoin: false })
  expect(words()).toBe('1 2+')
  // The kept marks carry the id of the reader they belong to, which no longer matches.
  user.value = { id: 'other' }
  await settle()
  expect(words()).toBe('1 2')
})
