import { effectScope } from 'vue'
import { expect, test, vi } from 'vitest'
import { openConsole } from 'kit/host/debugConsole'
import { useHiddenConsole } from './hiddenConsole'

vi.mock('kit/host/debugConsole')

test('the console opens once, after ten taps without a pause', () => {
  vi.useFakeTimers()
  const { tap } = effectScope().run(useHiddenConsole)!
  const tapTimes = (times: number) => Array.from({ length: times }, tap)

  tapTimes(9)
  vi.advanceTimersByTime(1001)
  tapTimes(9)
  expect(openConsole).not.toHaveBeenCalled()
  vi.advanceTimersByTime(900)
  tapTimes(21)
  expect(openConsole).toHaveBeenCalledOnce()
})
