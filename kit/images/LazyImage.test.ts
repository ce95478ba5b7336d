/*
 * Mounts the component in a real page with fake timers and plays the browser's part by dispatching
 * `load` and `error` events on its image elements.
 */
import { createApp, h, nextTick, ref } from 'vue'
import { expect, test, vi } from 'vitest'
import { provideNearViewport } from '../scrolling/useNearViewport'
import LazyImage from './LazyImage.vue'

test('a failed image is loaded again, and errors of the previous image are ignored', async () => {
  vi.useFakeTimers()
  const src = ref('old.png')
  const app = createApp({
    setup() {
      provideNearViewport()
      return () => h(LazyImage, { src: src.value })
    },
  })
  app.mount(document.body.appendChild(document.createElement('div')))
  const img = () => document.querySelector('img')
  const hasErrorIcon = () => !!document.querySelector('.lazy-image-failed .icon')
  const oldImage = img()!
  src.value = 'new.png'
  await nextTick()
  // The element from before the change of `src` reports its error late, which says nothing about
  // the new image.
  oldImage.dispatchEvent(new Event('error'))
  await nextTick()
  expect(hasErrorIcon()).toBe(false)

  const newImage = img()!
  newImage.dispatchEvent(new Event('error'))
  await nextTick()
  expect(hasErrorIcon()).toBe(true)
  // The retry creates a new element with the same URL, so elements are compared here.
  await vi.advanceTimersByTimeAsync(5000)
  expect(img()).not.toBe(newImage)
  expect(img()!.getAttribute('src')).toBe('new.png')
  img()!.dispatchEvent(new Event('load'))
  await nextTick()
  expect(hasErrorIcon()).toBe(false)
  vi.useRealTimers()
})
