/*
 * Runs circle blocks against a mocked community server whose state the tests can change. Each
 * shown block is an app of its own, yet all of them read the same marks of membership from the
 * module under test. Joining therefore has to show in every block, and a change of user has to
 * empty the marks. The server's state and the user are set back before each test.
 */
import { createApp } from 'vue'
import { beforeEach, expect, test, vi } from 'vitest'
import { setUser } from 'kit/user'

/**
 * Hoisted because the mock factories run before the rest of the module and read it.
 */
const server = vi.hoisted(() => ({ joined: ['2'], tellsMarks: true }))
const done = async (ids: string[]) => [{ status: 200, list: ids.map((id) => ({ id, userNum: 5 })) }]
vi.mock('kit/host/env', async (original) => ({
  ...(await original<object>()),
  isInHost: () => true,
}))
vi.mock('kit/ui/toast', () => ({ toast: vi.fn() }))
vi.mock('#host', () => ({ qv: {} }))
vi.mock('#reader', async () => ({
  ...(await import('kit/user')),
  readerNamed: async () => {},
}))
vi.mock('#api/community', () => ({
  // Answers in reverse and without the circle that is gone, so a right order on the page can only
  // come from the chosen list.
  batchGetPlateInfo: (ids: string) =>
    done(
      ids
        .split(',')
        .filter((id) => id !== 'gone')
        .reverse(),
    ),
  // An answer without a first element counts as failed, so the marks that were read before stay.
  getPlateListByUser: async () => (server.tellsMarks ? done(server.joined) : [undefined, {}]),
  relatePlate: async (id: string) => {
    server.joined.push(id)
    return [{ status: 200 }]
  },
}))
const { useCircles, useMembership } = await import('./useCircles')

/**
 * A timer fires only after the pending promise callbacks, so the mocked answers have arrived by
 * then.
 */
const settle = () => new Promise((answered) => setTimeout(answered))
beforeEach(() => {
  Object.assign(server, { joined: ['2'], tellsMarks: true })
  setUser({ id: 'reader' })
})

/** A block with circles: tells their names, each with a sign if it says that the reader is a member. */
async function show(ids: string[]) {
  // Set in `setup`, which `mount` runs at once. Being a function, it tells the state at the time
  // of each call.
  let words!: () => string
  const setup = () => {
    const { circles } = useCircles(ids.map((id) => ({ id, name: id })))
    const marks = new Map(ids.map((id) => [id, useMembership(() => ({ id })).isOn]))
    words = () =>
      circles.value!.map(({ id, name }) => name + (marks.get(id)!.value ? '+' : '')).join(' ')
    return () => null
  }
  createApp({ setup }).mount(document.createElement('div'))
  await settle()
  return words
}
const join = (id: string) => useMembership(() => ({ id })).toggle()

test('chosen circles keep their order without those that are gone, and are joined everywhere at once', async () => {
  const words = await show(['3', 'gone', '2', '1'])
  const others = await show(['1', '2'])
  expect(words()).toBe('3 2+ 1')
  await join('1')
  expect([words(), others()]).toEqual(['3 2+ 1+', '1+ 2+'])
})

test('marks that fail leave the former ones, but never those of somebody else', async () => {
  const words = await show(['3', '2'])
  server.tellsMarks = false
  await join('3')
  // The sign at 3 comes from the toggle's own record, as the server told no marks.
  expect(words()).toBe('3+ 2+')
  setUser({ id: 'other' })
  await settle()
  expect(words()).toBe('3 2')
})
