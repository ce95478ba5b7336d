/*
 * Checks whose word counts on whether an account is followed: the record's, the loaded list's or
 * that of a change made here. `post` stands in for the server, and its one-time answers are used
 * up in the order of the calls, so each is queued just before the call it is meant for. The reader
 * is a plain ref, which lets a test change users by assigning to it.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { ref } from 'vue'
import { useFollows } from '#stores/follows'

const post = vi.hoisted(() => vi.fn())
vi.mock('#http', () => ({ apiClient: { post, get: vi.fn() } }))

const done = (list?: string[]) => [{ status: '200', list }, undefined]
/**
 * A timer fires after the promise callbacks that are already waiting, so loads that nobody awaits
 * have ended by then.
 */
const settle = () => new Promise((done) => setTimeout(done))
/**
 * Counts requests for the list alone, not those that follow or unfollow.
 */
const loads = () => post.mock.calls.filter(([path]) => path.endsWith('MediaList')).length

// Unless a test says otherwise, every request fails.
beforeEach(() => post.mockReset().mockResolvedValue([undefined, {}]))

test('a record tells who is followed until the list is loaded, which then decides', async () => {
  const { isFollowed, wantFollows } = useFollows(ref('a'))
  expect([isFollowed('m1', 1), isFollowed('m1', 0)]).toEqual([true, false])
  post.mockResolvedValue(done(['m2']))
  wantFollows()
  wantFollows()
  await settle()
  // The loaded list holds m2 alone, so it overrules both records.
  expect([isFollowed('m1', 1), isFollowed('m2', 0)]).toEqual([false, true])
  expect(loads()).toBe(1)
})

test('a change holds against what records say, though the list cannot be loaded', async () => {
  const { isFollowed, addSubscribe, delSubscribe } = useFollows(ref('a'))
  await delSubscribe('m1')
  expect(isFollowed('m1', 1)).toBe(true) // refused
  post.mockResolvedValueOnce(done())
  await delSubscribe('m1')
  post.mockResolvedValueOnce(done())
  await addSubscribe('m2')
  // m1 and m2 were changed here, so the list counts for them; m3 was not, so its record still
  // does.
  expect([isFollowed('m1', 1), isFollowed('m2', 0), isFollowed('m3', 1)]).toEqual([
    false,
    true,
    true,
  ])
})

test('another reader has another list; late answers of the former change nothing', async () => {
  const reader = ref('a')
  const { isFollowed, wantFollows, addSubscribe, followMediaList } = useFollows(reader)
  // Holds back the answer to `addSubscribe`, so that it comes after the reader has changed.
  let answer!: (body: unknown) => void
  post.mockReturnValueOnce(
    new Promise((done) => {
      answer = done
    }),
  )
  const following = addSubscribe('m1')
  post.mockResolvedValueOnce(done(['m1']))
  wantFollows()
  post.mockResolvedValueOnce(done(['m2']))
  // The watcher runs synchronously: it empties the list and asks for b's at once, which takes the
  // answer queued above.
  reader.value = 'b'
  answer(done())
  await following
  await settle()
  expect(followMediaList.value).toEqual(['m2'])

  reader.value = ''
  expect(isFollowed('m2', 1)).toBe(false)
  // One load for a and one for b; a guest has no list to ask for.
  expect(loads()).toBe(2)
})

test('records that were loaded for the previous user say nothing about the next one', async () => {
  const userId = ref('a')
  const { isFollowed, wantFollows, noteFollow } = useFollows(userId)
  wantFollows()
  expect(isFollowed('m1', 1)).toBe(true)
  userId.value = 'b'
  await settle()
  // The load for b has failed too, yet the record no longer counts, as it was loaded for a.
  expect(isFollowed('m1', 1)).toBe(false)
  post.mockResolvedValueOnce(done(['m2', 'm3']))
  // As no list has been loaded yet, noting a change also asks for it again, which is how m2 gets
  // in.
  noteFollow('m3', true)
  await settle()
  expect(['m1', 'm2', 'm3'].map((id) => isFollowed(id))).toEqual([false, true, true])
})
