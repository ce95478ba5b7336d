/*
 * Checks `createLoaderQueue` with tasks that end only when the test ends them. `ends` follows the
 * order of beginning, `tasks` the order of adding, so `ends[0]` belongs to `tasks[2]`.
 */
import { expect, test } from 'vitest'
import { createLoaderQueue } from './loadQueue'

const later = () => new Promise((done) => setTimeout(done, 20))

test('few run at a time, the most urgent first, and a failure holds nobody up', async () => {
  const queue = createLoaderQueue({ concurrency: 2 })
  const begun: string[] = []
  const ends: (() => void)[] = []
  const add = (name: string, priority: number) =>
    queue.add({
      priority,
      run() {
        begun.push(name)
        return new Promise<void>((_, fail) => ends.push(() => fail(new Error(name))))
      },
    })
  const tasks = [add('c', 2), add('d', 2), add('a', 0), add('b', 1), add('e', 2)]
  await later()
  expect(begun).toEqual(['a', 'b'])
  ends[0]!()
  await expect(tasks[2]).rejects.toThrow('a')
  expect(begun).toEqual(['a', 'b', 'c'])
  // Drops `d` and `e` while `b` still runs, so the place that `b` gives up goes to nobody.
  queue.clearPending()
  ends[1]!()
  await expect(tasks[3]).rejects.toThrow('b')
  await later()
  expect(begun).toEqual(['a', 'b', 'c'])
})
