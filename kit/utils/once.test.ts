import { expect, onTestFinished, test, vi } from 'vitest'
import { once } from './once'

test('callers share a load; who comes when it hangs asks anew, for all who wait', async () => {
  vi.useFakeTimers()
  onTestFinished(() => {
    vi.useRealTimers()
  })
  const answers: ((found: string) => void)[] = []
  const load = once(() => new Promise<string>((answer) => answers.push(answer)))
  const first = [load(), load()]
  expect(answers).toHaveLength(1)

  vi.advanceTimersByTime(5000)
  const later = [load(), load()]
  expect(answers).toHaveLength(2)
  answers[1]!('found')
  expect(await Promise.all([...first, ...later])).toEqual(Array(4).fill('found'))

  vi.advanceTimersByTime(5000)
  answers[0]!('late')
  expect(await load()).toBe('found')
  expect(answers).toHaveLength(2)
})

test('after a failure the next caller tries again', async () => {
  const answers = [Promise.reject(new Error('lost')), Promise.resolve('found')]
  const load = once(() => answers.shift()!)
  const callers = [load(), load()]
  await expect(Promise.allSettled(callers)).resolves.toMatchObject([
    { status: 'rejected' },
    { status: 'rejected' },
  ])
  expect(await load()).toBe('found')
})
