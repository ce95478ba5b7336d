/*
 * Sends a call before anyone listens, then takes its answer with the same argument and expects the
 * failure to reach the later listener.
 */
import { expect, test, vi } from 'vitest'
import { ahead } from './ahead'
import { hearFailures } from './http'

test('who takes the answer of a call that had set out before hears why it failed', async () => {
  const failure = { status: 500, msg: '内容已下线' }
  const call = ahead(async (id: number) => [id, failure])
  call.send(1)
  const heard = vi.fn()
  expect(await hearFailures(() => call.take(1), heard)).toEqual([1, failure])
  expect(heard.mock.calls).toEqual([[failure]])
})
