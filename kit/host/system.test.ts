/*
 * Checks that the device id outlives a reload through local storage and, without storage, at least
 * stays constant within one page load. `vi.resetModules` drops the id cached in the module, so the
 * next import must read it from storage.
 */
import { beforeEach, expect, test, vi } from 'vitest'

/** Imports the module again, like a page that was reloaded. */
const importSystem = () => import('./system')
beforeEach(() => {
  localStorage.clear()
  vi.resetModules()
})

test('the device id stays the same after a reload', async () => {
  const { deviceId } = (await importSystem()).getSystemInfo()
  expect(deviceId.length).toBeGreaterThan(16)
  vi.resetModules()
  expect((await importSystem()).getSystemInfo().deviceId).toBe(deviceId)
})

test('without local storage, the device id stays the same until a reload', async () => {
  vi.stubGlobal('localStorage', undefined)
  const { getSystemInfo } = await importSystem()
  expect(getSystemInfo().deviceId).toBe(getSystemInfo().deviceId)
})
