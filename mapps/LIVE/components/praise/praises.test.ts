/*
 * Runs the like counter on fake timers against a mocked `setPraise`, so the numbers passed to that
 * mock show which taps were reported together.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { liveStore } from '#liveStore'
import { praise, praiseLabel } from './praises'

/**
 * `vi.mock` is moved above the imports, so the function that its factory uses has to be hoisted as
 * well.
 */
const setPraise = vi.hoisted(() => vi.fn())
vi.mock('#api/room', () => ({ setPraise }))

beforeEach(() => vi.useFakeTimers())
afterEach(() => vi.useRealTimers())

const after = (time: number) => vi.advanceTimersByTimeAsync(time)
const reported = () => setPraise.mock.calls.map(([{ num }]) => num)

test('likes are reported a second after the last one, and none is lost or counted twice', async () => {
  setPraise.mockResolvedValueOnce([undefined, { message: 'No answer from the server' }])
  praise()
  await after(900)
  praise()
  await after(900)
  expect(reported()).toEqual([])
  await after(100)
  expect(reported()).toEqual([2])

  let answer = (_: unknown) => {}
  setPraise.mockImplementationOnce(
    () =>
      new Promise((done) => {
        answer = done
      }),
  )
  praise()
  await after(1000)
  // This tap comes while the report of 3 is unanswered. Pending becomes 4, the answer takes off 3,
  // and the queued report sends 1.
  praise()
  await after(1000)
  expect(reported(), 'one report at a time').toEqual([2, 3])
  setPraise.mockResolvedValueOnce([{ obj: 104 }])
  answer([{ obj: 103 }])
  await after(0)
  expect(reported()).toEqual([2, 3, 1])
  expect(liveStore.praiseCount).toBe(104)
})

// Decimals are cut, not rounded: 1999 / 1000 is 1.999 and gives 1.9k.
test.each([
  [999, '999'],
  [1000, '1k'],
  [1005, '1.0k'],
  [1999, '1.9k'],
  [10_000, '1w'],
  [110_000, '11w'],
  [123_456, '12.3w'],
])('%i likes are "%s"', (count, label) => expect(praiseLabel(count)).toBe(label))
