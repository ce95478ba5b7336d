/*
 * Mounts a picture whose source can change and sends it error events by hand, to check which of
 * them remove it.
 */
import { createApp, h, nextTick, ref } from 'vue'
import { expect, test } from 'vitest'
import { provideNearness } from './nearness'
import Picture from './Picture.vue'

test('a picture that was replaced before it failed does not take the new one along', async () => {
  const src = ref('old.png')
  const app = createApp({
    setup() {
      provideNearness()
      return () => h(Picture, { src: src.value })
    },
  })
  app.mount(document.body.appendChild(document.createElement('div')))
  const img = () => document.querySelector('img')
  // Keeps the first element, because after the change `img()` may find another one.
  const old = img()!
  src.value = 'new.png'
  await nextTick()
  old.dispatchEvent(new Event('error'))
  await nextTick()
  expect(img()?.getAttribute('src')).toBe('new.png')

  img()!.dispatchEvent(new Event('error'))
  await nextTick()
  expect(img()).toBeNull()
})
