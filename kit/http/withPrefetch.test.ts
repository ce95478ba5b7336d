/*
 * Starts a failing request before any error listener exists, then checks that the listener around
 * `fetch` still gets the error, exactly once, along with the returned pair.
 */
import { expect, test, vi } from 'vitest'
import { withErrorListener, type ResultPair } from './index'
import { withPrefetch } from './withPrefetch'

test('`fetch` reports the error of a prefetched request', async () => {
  const error = { status: 500, msg: '内容已下线' }
  const request = withPrefetch(async (_id: number): Promise<ResultPair<string>> => [
    undefined,
    error,
  ])
  request.prefetch(1)
  const onError = vi.fn()
  expect(await withErrorListener(() => request.fetch(1), onError)).toEqual([undefined, error])
  expect(onError.mock.calls).toEqual([[error]])
})
