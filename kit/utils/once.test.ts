/*
 * Checks when `once` reuses a call and when it starts another; the length of `resolvers` counts
 * the calls.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { once } from './once'

test('callers share one call; if it hangs, the next caller repeats it for all of them', async () => {
  vi.useFakeTimers()
  onTestFinished(() => {
    vi.useRealTimers()
  })
  const resolvers: ((result: string) => void)[] = []
  const load = once(() => new Promise<string>((resolve) => resolvers.push(resolve)))
  const first = [load(), load()]
  expect(resolvers).toHaveLength(1)

  vi.advanceTimersByTime(5000)
  const later = [load(), load()]
  expect(resolvers).toHaveLength(2)
  // Only the second call is answered, yet the first two callers get its result, too.
  resolvers[1]!('found')
  expect(await Promise.all([...first, ...later])).toEqual(Array(4).fill('found'))

  vi.advanceTimersByTime(5000)
  // The late answer of the first call must not replace the result, nor does the time passed cause
  // a third call.
  resolvers[0]!('late')
  expect(await load()).toBe('found')
  expect(resolvers).toHaveLength(2)
})

test('after an error the next caller tries again', async () => {
  const results = [Promise.reject(new Error('lost')), Promise.resolve('found')]
  const load = once(() => results.shift()!)
  // If each caller had its own call, the second would get "found" instead of the error.
  const callers = [load(), load()]
  await expect(Promise.allSettled(callers)).resolves.toMatchObject([
    { status: 'rejected' },
    { status: 'rejected' },
  ])
  expect(await load()).toBe('found')
})
