/*
 * Checks that praise given in one place shows on every copy of a post, and that marks asked for
 * earlier can't undo it. Answers are held back, so the test decides when each one arrives.
 */
import { createApp, nextTick, reactive } from 'vue'
import { beforeEach, expect, test, vi } from 'vitest'
import { setUser } from 'kit/user'

type Marks = [{ praiseContentList: string[] }, undefined]
/**
 * Resolvers of the open requests, oldest first; tell() answers the first in line.
 */
const server = vi.hoisted(() => ({ answers: [] as ((marks: unknown) => void)[] }))
vi.mock('#reader', () => import('kit/user'))
vi.mock('#api/community', () => ({
  addPraise: async () => [{ status: 200 }, undefined],
  getUserFollowLikeList: () => new Promise((answer) => server.answers.push(answer)),
}))
const { usePraise, usePraiseSync } = await import('./praise')

const settle = () => new Promise((answered) => setTimeout(answered))
const tell = (...praiseContentList: string[]) => {
  const marks: Marks = [{ praiseContentList }, undefined]
  server.answers.shift()!(marks)
  return settle()
}

beforeEach(() => setUser({ id: 'reader' }))

test('posts are marked wherever they stand, and an older answer takes no praise back', async () => {
  const list = reactive([
    { id: 7, praiseCount: 2 },
    { id: 8, praiseCount: 5 },
  ])
  // The same post as 7, but with its id as a string and outside the synced list.
  const elsewhere = reactive({ id: '7', praiseCount: 2, isPraised: false })
  const marks = [...list, elsewhere].map((post) => usePraise(() => post))
  const shown = () =>
    marks.map(({ isOn, count: number }) => `${number.value}${isOn.value ? '+' : ''}`)
  const setup = () => {
    usePraiseSync(() => list)
    return () => null
  }
  createApp({ setup }).mount(document.createElement('div'))
  await nextTick()
  expect(server.answers).toHaveLength(1)

  await marks[0]!.toggle()
  expect(shown()).toEqual(['3+', '5', '3+'])
  await tell('8') // as it was before that
  // Needs a second request to be waiting by now. Post 8 gains its mark but stays at 5, while 7
  // went from 2 to 3 by the toggle.
  await tell('7', '8')
  expect(shown(), 'a count holds what was praised when it came').toEqual(['3+', '5+', '3+'])
})
