import { createApp, h, nextTick, ref } from 'vue'
import { expect, test, vi } from 'vitest'
import { provideNearness } from '../scrolling/useNearViewport'
import LazyImage from './LazyImage.vue'

test('a lost picture is tried again, but not because an older one was lost', async () => {
  vi.useFakeTimers()
  const src = ref('old.png')
  const app = createApp({
    setup() {
      provideNearness()
      return () => h(LazyImage, { src: src.value })
    },
  })
  app.mount(document.body.appendChild(document.createElement('div')))
  const img = () => document.querySelector('img')
  const isBroken = () => !!document.querySelector('.picture-broken .icon')
  const old = img()!
  src.value = 'new.png'
  await nextTick()
  old.dispatchEvent(new Event('error'))
  await nextTick()
  expect(isBroken()).toBe(false)

  const lost = img()!
  lost.dispatchEvent(new Event('error'))
  await nextTick()
  expect(isBroken()).toBe(true)
  await vi.advanceTimersByTimeAsync(5000)
  expect(img()).not.toBe(lost)
  expect(img()!.getAttribute('src')).toBe('new.png')
  img()!.dispatchEvent(new Event('load'))
  await nextTick()
  expect(isBroken()).toBe(false)
  vi.useRealTimers()
})
