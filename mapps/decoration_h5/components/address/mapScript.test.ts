/*
 * Checks that a hanging script gets a new address only after the patience has run out.
 */
import { expect, test, vi } from 'vitest'
import { loadScript } from 'kit/host/loadScript'
import { loadMapScript } from './mapScript'

vi.mock('kit/host/loadScript')

test('who asks again for a script that hangs asks another address', () => {
  vi.useFakeTimers()
  vi.mocked(loadScript).mockReturnValue(new Promise(() => {}))
  loadMapScript()
  loadMapScript()
  // Passes the 7000 milliseconds of both pending calls, so the third address differs.
  vi.advanceTimersByTime(8000)
  loadMapScript()
  const [first, soon, late] = vi.mocked(loadScript).mock.calls.map(([address]) => address)
  expect(soon).toBe(first)
  expect(late).not.toBe(first)
})
