import { expect, test, vi } from 'vitest'
import { settingsOf } from './settings'

test.each([
  [{ gnCode: 'a', height: '700' }, 700],
  [{ gnCode: 'a', height: 'high' }, 650],
  [{ bgCode: 'a' }, 650],
  [{ bgCode: 'a', height: '' }, 0],
  [{}, 0],
])('%o is %i high', (settings, height) => {
  expect(settingsOf({ instructions: settings }).height).toBe(height)
  expect(settingsOf({ instructions: JSON.stringify(settings) }).height).toBe(height)
})

test('settings that were cut off count as none', () => {
  const warn = vi.spyOn(console, 'warn').mockReturnValue()
  expect(settingsOf({ instructions: '{"bgCode":' })).toMatchObject({ bgCode: '', height: 0 })
  expect(warn).toHaveBeenCalledOnce()
})
