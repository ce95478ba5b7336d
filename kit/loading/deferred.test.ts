/*
 * Checks when less urgent content may load: after some frames without pending requests, or after a
 * time limit. The tested module starts its timers and keeps its state on import, so each test
 * imports a fresh copy once the timers are faked. `hasPending` is read at each check, so a test
 * can change it midway.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { createApp, defineComponent, h } from 'vue'

let hasPending: boolean
vi.mock('../http', () => ({ hasPendingRequests: () => hasPending }))

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'requestAnimationFrame'] })
  vi.resetModules()
  hasPending = true
})

test('images load when there are no pending requests and the text has been rendered', async () => {
  const { deferUrl } = await import('./deferred')
  await vi.advanceTimersByTimeAsync(500)
  expect(deferUrl('a')).toBeUndefined()
  hasPending = false
  // Enough for the four idle frames in a row that are needed, while the total of 700 ms stays
  // below the limit of 1500 ms.
  await vi.advanceTimersByTimeAsync(200)
  expect(deferUrl('a')).toBe('a')
})

test('images load after a while even if a request hangs', async () => {
  const { deferUrl } = await import('./deferred')
  await vi.advanceTimersByTimeAsync(2000)
  expect(deferUrl('a')).toBe('a')
})

test('a deferred component loads after the text, and again if the network was gone', async () => {
  const { defineDeferredComponent } = await import('./deferred')
  const Sheet = defineComponent(() => () => h('p', 'open'))
  const load = vi.fn(async () => Sheet).mockRejectedValueOnce(new Error('no network'))
  const page = document.createElement('div')
  createApp(defineDeferredComponent(load)).mount(page)
  await vi.advanceTimersByTimeAsync(500)
  expect(load).not.toHaveBeenCalled()
  hasPending = false
  await vi.advanceTimersByTimeAsync(200)
  expect(load).toHaveBeenCalledOnce()
  // Covers the 5000 ms between the failed load and its retry.
  await vi.advanceTimersByTimeAsync(10_000)
  expect(page.textContent).toBe('open')
})
