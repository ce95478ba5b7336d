import { beforeEach, expect, test, vi } from 'vitest'
import { createApp, defineComponent, h } from 'vue'

let isOpen: boolean
vi.mock('../http', () => ({ hasPendingRequests: () => isOpen }))

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'requestAnimationFrame'] })
  vi.resetModules()
  isOpen = true
})

test('pictures come once nothing is asked any more and the texts are drawn', async () => {
  const { deferUrl } = await import('./deferred')
  await vi.advanceTimersByTimeAsync(500)
  expect(deferUrl('a')).toBeUndefined()
  isOpen = false
  await vi.advanceTimersByTimeAsync(200)
  expect(deferUrl('a')).toBe('a')
})

test('pictures wait for no server that hangs', async () => {
  const { deferUrl } = await import('./deferred')
  await vi.advanceTimersByTimeAsync(2000)
  expect(deferUrl('a')).toBe('a')
})

test('what a tap opens comes right after the texts, and later if the network was gone', async () => {
  const { deferredComponent } = await import('./deferred')
  const Sheet = defineComponent(() => () => h('p', 'open'))
  const load = vi.fn(async () => Sheet).mockRejectedValueOnce(new Error('no network'))
  const page = document.createElement('div')
  createApp(deferredComponent(load)).mount(page)
  await vi.advanceTimersByTimeAsync(500)
  expect(load).not.toHaveBeenCalled()
  isOpen = false
  await vi.advanceTimersByTimeAsync(200)
  expect(load).toHaveBeenCalledOnce()
  await vi.advanceTimersByTimeAsync(10_000)
  expect(page.textContent).toBe('open')
})
