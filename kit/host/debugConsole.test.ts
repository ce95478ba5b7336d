/*
 * Checks for which URL flags the debug console is built, with a mock constructor in place of the
 * real one.
 */
import { expect, test, vi } from 'vitest'
import { openConsoleOnFlag } from './debugConsole'

const VConsole = vi.hoisted(() => vi.fn())
vi.mock('vconsole', () => ({ default: VConsole }))

test('the console opens once if its flag is 1; an error while it loads is ignored', async () => {
  for (const query of ['', '?vc=12', '?vc=', '?vc=0', '?debug=1']) {
    location.hash = `#/${query}`
    await openConsoleOnFlag('vc')
  }
  expect(VConsole).not.toHaveBeenCalled()

  location.hash = '#/?a=b&vc=01'
  VConsole.mockImplementationOnce(function () {
    throw new Error('not loaded')
  })
  await openConsoleOnFlag('vc')
  await openConsoleOnFlag('vc')
  await openConsoleOnFlag('vc')
  // The first call throws, the second builds the console and the third adds nothing, hence two.
  expect(VConsole).toHaveBeenCalledTimes(2)
})
