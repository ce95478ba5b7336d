/*
 * Checks that `ahead` reports a failure to the listener that is set when the answer is taken.
 */
import { expect, test, vi } from 'vitest'
import { withErrorListener, type ResultPair } from './index'
import { ahead } from './prefetch'

test('who takes the answer of a call that had set out before hears why it failed', async () => {
  const failure = { status: 500, msg: '内容已下线' }
  const call = ahead(async (_id: number): Promise<ResultPair<string>> => [undefined, failure])
  // No listener is set yet, so only `take` can report the failure.
  call.send(1)
  const heard = vi.fn()
  expect(await withErrorListener(() => call.take(1), heard)).toEqual([undefined, failure])
  expect(heard.mock.calls).toEqual([[failure]])
})
