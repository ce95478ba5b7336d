import { beforeEach, expect, test, vi } from 'vitest'

/** The module as a freshly loaded page has it. */
const load = () => import('./system')
beforeEach(() => {
  localStorage.clear()
  vi.resetModules()
})

test('the device id outlives the page', async () => {
  const { deviceId } = (await load()).getSystemInfo()
  expect(deviceId.length).toBeGreaterThan(16)
  vi.resetModules()
  expect((await load()).getSystemInfo().deviceId).toBe(deviceId)
})

test('where nothing can be kept, the device id lasts as long as the page', async () => {
  vi.stubGlobal('localStorage', undefined)
  const { getSystemInfo } = await load()
  expect(getSystemInfo().deviceId).toBe(getSystemInfo().deviceId)
})
