import { expect, test } from 'vitest'
import { createLoaderQueue } from './loadQueue'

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
  const tasks = [add('a', 2), add('b', 2), add('c', 2), add('d', 0), add('e', 2)]
  expect(begun).toEqual(['a', 'b'])
  ends[0]!()
  await expect(tasks[0]).rejects.toThrow('a')
  expect(begun).toEqual(['a', 'b', 'd'])
  queue.clearPending()
  ends[1]!()
  await expect(tasks[1]).rejects.toThrow('b')
  expect(begun).toEqual(['a', 'b', 'd'])
})
