import { reactive } from 'vue'
import { beforeEach, expect, test, vi } from 'vitest'

const server = vi.hoisted(() => ({ praised: [] as string[], answers: [] as (() => void)[] }))
/** Each call waits until the test lets it go. */
const held = <Answer>(answer: () => Answer) =>
  new Promise<[Answer, undefined]>((done) => {
    const given = answer()
    server.answers.push(() => done([given, undefined]))
  })
const user = vi.hoisted(() => ({ value: { id: '1' } as { id?: string } }))
vi.mock('#reader', () => ({ user, requireUser: async () => (user.value = { id: '1' }) }))
vi.mock('#api/city', () => ({
  addPraise: () => held(() => ({ status: 200 })),
  delPraise: () => held(() => ({ status: 500, msg: 'no' })),
  getUserFollowLikeList: () =>
    held(() => ({ status: 200, praiseContentList: [...server.praised] })),
}))
const { refreshPraise, togglePraise } = await import('#praise')

const settle = () => new Promise((done) => setTimeout(done))
beforeEach(() => Object.assign(server, { praised: [], answers: [] }))

test('an older answer takes no praise back', async () => {
  const post = reactive({ id: 7, isPraised: false, praiseCount: 2 })
  const other = reactive({ id: 8, isPraised: true, praiseCount: 0 })
  const refreshed = refreshPraise([post, other])
  const praised = togglePraise(post)
  await settle()
  expect(post).toMatchObject({ isPraised: true, praiseCount: 3 })
  server.answers[1]!()
  await praised
  server.answers[0]!()
  await refreshed
  expect(post).toMatchObject({ isPraised: true, praiseCount: 3 })
  expect(other).toMatchObject({ isPraised: false, praiseCount: 0 })
})

test('what the server refuses is undone', async () => {
  const post = reactive({ id: '9', isPraised: true, praiseCount: 5 })
  const taken = togglePraise(post)
  await settle()
  expect(post).toMatchObject({ isPraised: false, praiseCount: 4 })
  server.answers[0]!()
  await taken
  expect(post).toMatchObject({ isPraised: true, praiseCount: 5 })
})

test('who logs in to praise and had praised before sees that', async () => {
  user.value = {}
  server.praised = ['7']
  const post = reactive({ id: 7, isPraised: false, praiseCount: 2 })
  const praised = togglePraise(post)
  await settle()
  server.answers[0]!()
  await praised
  expect(server.answers).toHaveLength(1)
  expect(post).toMatchObject({ isPraised: true, praiseCount: 2 })
})
