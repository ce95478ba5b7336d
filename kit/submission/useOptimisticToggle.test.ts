/*
 * Taps like buttons built with `useOptimisticToggle` and compares the calls of `save`, the
 * button's own record and the toasts. Each record starts unliked with 7 likes, while buttons
 * created in one test share a key and with it the chosen state. The clock for double taps stands
 * still unless a test moves it, so a second tap that should count needs `waitForNextTap` first.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { reactive } from 'vue'
import { toast } from '../ui/toast'
import { setUser } from '../user'
import { useOptimisticToggle, type ToggleOptions } from './useOptimisticToggle'

vi.mock('../ui/toast', () => ({ toast: vi.fn() }))

const LOST_RESPONSE: [undefined, object] = [undefined, new Error('No response from the server')]
type LikeResponse = { likeCount?: number }

/**
 * Chosen states and failed requests live in module-level maps that outlast a test. A new id for
 * each test gives new keys, so nothing carries over.
 */
let postId = 0
beforeEach(() => {
  setUser({ id: 'a' })
  // `isDoubleTap` reads `performance.now()`, so two taps without an advance are 0 ms apart, below
  // the limit of 300.
  vi.useFakeTimers({ toFake: ['performance'] })
  postId++
})
/** Waits until the next tap no longer counts as the second half of a double tap. */
const waitForNextTap = () => vi.advanceTimersByTime(1000)

/** Creates a like button with its own record of the current post. */
function createLikeButton(options: Partial<ToggleOptions<LikeResponse>> = {}) {
  const post = reactive({ isLiked: false, likeCount: 7 })
  const save = vi.fn<ToggleOptions<LikeResponse>['save']>(async () => [{}, undefined])
  const button = useOptimisticToggle<LikeResponse>({
    key: () => `like ${postId}`,
    isOn: () => post.isLiked,
    count: () => post.likeCount,
    updateRecord: (isLiked, count, response) =>
      Object.assign(post, { isLiked, likeCount: response?.likeCount ?? count }),
    save,
    ...options,
  })
  return { ...button, post, save }
}

test('a double tap likes once; a separate tap takes the like back, also while the first is being saved', async () => {
  const { toggle, isOn, count, post, save } = createLikeButton()
  const firstTap = toggle()
  await toggle()
  await firstTap
  expect(save.mock.calls).toEqual([[true]])
  expect(post).toEqual({ isLiked: true, likeCount: 8 })

  waitForNextTap()
  let respond!: (result: [LikeResponse, undefined]) => void
  save.mockReturnValueOnce(
    new Promise((resolve) => {
      respond = resolve
    }),
  )
  const unlike = toggle()
  await vi.waitFor(() => expect(save).toHaveBeenCalledTimes(2))
  waitForNextTap()
  // This tap only sets the chosen state to true and returns, as the key is still being saved.
  // After `respond`, the loop in `saveLatest` finds true chosen but false saved, and sends true.
  await toggle()
  expect([isOn.value, count.value], 'shows the latest choice').toEqual([true, 8])
  respond([{}, undefined])
  await unlike
  expect(save.mock.calls.slice(1)).toEqual([[false], [true]])
  expect(post).toEqual({ isLiked: true, likeCount: 8 })
})

test('a change that the server rejects is undone; the count comes from the response', async () => {
  const { toggle, post, save } = createLikeButton()
  save.mockResolvedValueOnce([undefined, { status: 500, msg: '内容已下线' }])
  await toggle()
  expect(toast).toHaveBeenCalledWith('内容已下线')
  expect(post).toEqual({ isLiked: false, likeCount: 7 })
  waitForNextTap()
  save.mockResolvedValueOnce([{ likeCount: 30 }, undefined])
  await toggle()
  expect(post).toEqual({ isLiked: true, likeCount: 30 })
})

test.each([
  [true, { isLiked: true, likeCount: 8 }],
  [undefined, { isLiked: false, likeCount: 7 }],
])('after a lost response the state is loaded: %s', async (state, expectedPost) => {
  const { toggle, post, save } = createLikeButton({ fetchState: async () => state })
  save.mockResolvedValue(LOST_RESPONSE)
  await toggle()
  // `deliver` asks `fetchState` right after the loss: true confirms the change, while undefined
  // leaves the error, which undoes it.
  expect(save).toHaveBeenCalledOnce()
  expect(post).toEqual(expectedPost)
})

test('after a lost response the state is checked before a retry, which could undo the change', async () => {
  const fetchState = vi.fn<() => Promise<boolean | undefined>>(async () => undefined)
  const { toggle, post, save } = createLikeButton({ fetchState })
  save.mockResolvedValue(LOST_RESPONSE)
  await toggle()
  fetchState.mockResolvedValue(true)
  waitForNextTap()
  await toggle()
  // The failed request is still remembered under its key, so the second tap asks first, hears true
  // and skips `save`.
  expect(save).toHaveBeenCalledOnce()
  expect(post).toEqual({ isLiked: true, likeCount: 8 })
})

test.each([
  ['has not liked the post before', false, [[true]], 8],
  ['has liked the post before', true, [], 7],
])('a guest who taps, logs in and %s ends up liking it', async (_, wasLiked, saved, likeCount) => {
  setUser({})
  const logIn = async () => setUser({ id: 'b' }) ?? true
  const { toggle, post, save } = createLikeButton({
    requireAccess: logIn,
    fetchState: async () => wasLiked,
  })
  await toggle()
  // The guest's tap aims for true. If the loaded state is already true, it is written with the
  // recorded count of 7 and nothing is saved; otherwise the save makes it 8.
  expect(save.mock.calls).toEqual(saved)
  expect(post).toEqual({ isLiked: true, likeCount })
})

test('a record that was loaded while the change was being saved is updated, too', async () => {
  const oldButton = createLikeButton()
  const saved = oldButton.toggle()
  // This record still says 7, but the new button watches `results` too, computes 7 + 1 and writes
  // it once saving ends.
  const newButton = createLikeButton()
  await saved
  expect(newButton.post).toEqual({ isLiked: true, likeCount: 8 })
})

test('the success message matches the tap, also if the record was not updated', async () => {
  const successMessage = (isLiked: boolean) => (isLiked ? '点赞成功' : '取消点赞成功')
  // The record stays unliked here, so `isOn` turns false again once the chosen state is deleted.
  // The message needs the value read before that.
  const { toggle } = createLikeButton({ updateRecord: () => {}, successMessage })
  await toggle()
  expect(toast).toHaveBeenLastCalledWith('点赞成功')
})

test('buttons for the same post show the same count, also if they share the list of liked posts', async () => {
  const likedPosts = reactive(new Set<number>())
  const createCard = () => {
    const post = reactive({ likeCount: 7 })
    const updateRecord: ToggleOptions<LikeResponse>['updateRecord'] = (_isLiked, count) => {
      post.likeCount = count
      // Adding to the shared set turns `isOn` true for the other card as well. A count computed
      // only then would be 7 + 1 - 1 = 7, so both are computed before either record is written.
      likedPosts.add(postId)
    }
    const button = createLikeButton({
      isOn: () => likedPosts.has(postId),
      count: () => post.likeCount,
      updateRecord,
    })
    return { ...button, post }
  }
  const [first, second] = [createCard(), createCard()]
  await first.toggle()
  expect([first.count.value, second.count.value]).toEqual([8, 8])
  expect([first.post.likeCount, second.post.likeCount]).toEqual([8, 8])
})

test('without `updateRecord`, all buttons for the same post agree until another user logs in', async () => {
  const [listButton, pageButton] = [
    createLikeButton({ updateRecord: undefined }),
    createLikeButton({ updateRecord: undefined }),
  ]
  await listButton.toggle()
  // Neither record changes, so the shared choice adds 1 to the recorded 7. Its key starts with the
  // user's id, which is why user c sees the record again.
  expect([pageButton.isOn.value, pageButton.count.value]).toEqual([true, 8])
  setUser({ id: 'c' })
  expect(pageButton.isOn.value).toBe(false)
})
