/*
 * Checks when createSender saves the same text twice: only if an unanswered save can't be found in
 * the writer's own list. Both calls are mocks, and each test makes its own sender, since the doubt
 * about a lost answer lives inside it.
 */
import { expect, test, vi } from 'vitest'
import { formatTime } from 'kit/format'
import type { HttpFailure } from 'kit/http'
import { user } from 'kit/user'
import { createSender } from '#sender'

user.value = { id: '1' }
/**
 * An error without a status stands for a lost answer, which is what makes the sender uncertain.
 */
const silence: [undefined, HttpFailure] = [undefined, {}]
const done: [object, undefined] = [{}, undefined]
const advice = { title: '多种树', content: '第一行\n第二行', activityId: '7' }

/** The writer has sent the same so many days ago, perhaps with a difference. */
const sent = (days: number, difference = {}): [object, undefined] => {
  const submitTime = formatTime(Date.now() - days * 86_400_000, 'YYYY-MM-DD HH:mm:ss')
  return [{ results: [{ ...advice, ...difference, submitTime }] }, undefined]
}

test('what was saved without an answer is not sent again', async () => {
  const save = vi.fn().mockResolvedValue(silence)
  const listOwn = vi.fn().mockResolvedValue(silence)
  const send = createSender({ save, listOwn })
  expect(await send(advice)).toBeTruthy()
  // The list fails as well, so its error comes back and save is not called.
  expect(await send(advice), 'as long as nobody knows').toBeTruthy()
  listOwn.mockResolvedValue(sent(0))
  expect(await send(advice)).toBeUndefined()
  expect(save).toHaveBeenCalledOnce()
})

// Neither counts as the lost one: 30 days is older than yesterday, and topic 8 is not 7.
test.each([
  ['long ago', sent(30)],
  ['for another topic', sent(0, { activityId: '8' })],
])('what never arrived is sent again, though the same was sent %s', async (_, own) => {
  const save = vi.fn().mockResolvedValueOnce(silence).mockResolvedValue(done)
  const send = createSender({ save, listOwn: vi.fn().mockResolvedValue(own) })
  expect(await send(advice)).toBeTruthy()
  expect(await send(advice)).toBeUndefined()
  expect(save).toHaveBeenCalledTimes(2)
})
