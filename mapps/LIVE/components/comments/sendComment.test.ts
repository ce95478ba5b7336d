/*
 * Checks how a comment ends: accepted, refused or lost. The server is a mock, whereas the room's
 * messages go through the real `passOn` and `onChatMessage`, so a test can bring a comment back as
 * the channel would. The module remembers unanswered comments between sends, which the last test
 * relies on.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { setUser } from 'kit/user'
import { onChatMessage, passOn } from '#channel/messages'
import { sendComment } from './sendComment'

/**
 * Hoisted because the mock below is set up before ordinary constants of this module exist.
 */
const server = vi.hoisted(() => ({ sendComment: vi.fn(), wxSendComment: vi.fn() }))
vi.mock('#api/comments', () => server)

/**
 * An `examineType` of 2 means published, so the comment is shown at once; otherwise only a toast
 * would appear.
 */
const accepted = (msgId: string) => [{ obj: { msgId, userId: '7', examineType: 2 } }, undefined]
const say = (text: string) => sendComment({ content: `<p>${text}</p>` })
/**
 * Collects id and `msgState` of what reaches the chat. A comment shown by the sender itself has
 * state 1, hence `1 1` and `2 1` below.
 */
const shown: string[] = []
onChatMessage(({ data }) => shown.push(`${data.msgId} ${data.msgState}`))

/** The room's channel brings a comment to everybody. */
const bring = (msgId: string, content: string, userId = '7') =>
  passOn({ msgType: 'comment', operate: 0, data: { msgId, content, userId }, ts: 1 })

beforeEach(() => {
  setUser({ id: '7', name: '林晓雨' })
  server.sendComment.mockReset()
  shown.length = 0
})

test('comments go one after another, and each shows at once', async () => {
  let answer = (_: unknown) => {}
  server.sendComment.mockImplementationOnce(
    () =>
      new Promise((done) => {
        answer = done
      }),
  )
  server.sendComment.mockResolvedValueOnce(accepted('2'))
  const both = Promise.all([say('来了'), say('加油')])
  // The first answer is still held back, so a second call here would mean that the queue doesn't
  // wait.
  await vi.waitFor(() => expect(server.sendComment).toHaveBeenCalledTimes(1))
  answer(accepted('1'))
  expect(await both).toEqual(['accepted', 'accepted'])
  expect(shown).toEqual(['1 1', '2 1'])
})

test('one whose answer is lost counts as sent when the room brings it back', async () => {
  // An error without a status leaves open whether the comment arrived; the one with status 500
  // further down is a definite refusal.
  server.sendComment.mockResolvedValue([undefined, { message: 'No answer from the server' }])
  const outcome = say('加油')
  await vi.waitFor(() => expect(server.sendComment).toHaveBeenCalled())
  await Promise.resolve()
  // Same words, but user 8 isn't the sender, so this must not settle the outcome.
  bring('a', '<p>加油</p>', '8') // somebody else
  bring('b', '<p>加油</p>')
  expect(await outcome).toBe('accepted')
})

test('one that never arrived is lost, one that the server refuses isn’t', async () => {
  vi.useFakeTimers()
  server.sendComment.mockResolvedValue([undefined, { message: 'No answer from the server' }])
  const lost = say('加油')
  // By then the wait for the room to bring the comment back has run out.
  await vi.advanceTimersByTimeAsync(3000)
  expect(await lost).toBe('lost')
  expect(document.body.textContent).toContain('评论可能没有发出')
  bring('late', '<p>加油</p>')
  expect(await say('加油'), 'it has arrived meanwhile').toBe('accepted')
  // Still the one call from the first attempt: the repeated comment is recognised as arrived and
  // isn't sent twice.
  expect(server.sendComment).toHaveBeenCalledTimes(1)
  vi.useRealTimers()

  server.sendComment.mockResolvedValue([undefined, { status: 500, msg: '您已被禁言' }])
  expect(await say('加油')).toBe('refused')
})
