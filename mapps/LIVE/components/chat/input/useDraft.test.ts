/*
 * Follows a draft through sending and through changes of account, with sendComment mocked so that
 * a test decides when the room answers and what.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { effectScope, nextTick, ref } from 'vue'
import { setUser } from 'kit/user'
import type { ChatItem } from '#records'
import { useDraft } from './useDraft'

/**
 * vi.mock is moved above the imports, so the mock that its factory uses must be created there too.
 */
const sendComment = vi.hoisted(() => vi.fn())
vi.mock('#components/comments/sendComment', () => ({ sendComment }))

const item = (msgId: string, userName: string) => ({ msgId, userId: msgId, userName }) as ChatItem

function start() {
  const cite = ref<ChatItem>()
  return { cite, ...effectScope(true).run(() => useDraft(cite))! }
}

beforeEach(() => sendComment.mockReset())

test('what is chosen while a comment is on its way goes with the next one', async () => {
  const { cite, msg, atUser, send } = start()
  let answer = (_: string) => {}
  sendComment.mockImplementationOnce(
    () =>
      new Promise((done) => {
        answer = done
      }),
  )
  cite.value = item('1', '小林')
  atUser(item('1', '小林'))
  const sent = send()
  atUser(item('2', '阿宁'))
  cite.value = item('2', '阿宁')
  answer('accepted')
  await sent
  expect(msg.value).toBe('@阿宁 ')

  sendComment.mockResolvedValueOnce('accepted')
  await send()
  const replyList = [{ replyUserId: '2', replyUserName: '阿宁' }]
  expect(sendComment).toHaveBeenLastCalledWith(
    expect.objectContaining({ citeMsgId: '2', replyList }),
  )
  expect([msg.value, cite.value]).toEqual(['', undefined])
})

test('a draft stays with who logs in to send it, and goes with that account', async () => {
  const { cite, msg } = start()
  msg.value = '几点开始'
  cite.value = item('1', '小林')
  // Nobody was logged in before, so the watcher in useDraft keeps everything; the change from '7'
  // to '8' clears.
  setUser({ id: '7' })
  await nextTick()
  expect(msg.value).toBe('几点开始')
  setUser({ id: '8' })
  await nextTick()
  expect([msg.value, cite.value]).toEqual(['', undefined])
})
