/*
 * Calls the plugin's handler directly on small component sources and compares the resulting text,
 * so the filter for `.vue` files plays no part.
 */
import { expect, test } from 'vitest'
import { deferImages } from './deferImages'

const transform = deferImages().transform as { handler: (code: string) => string }
const createComponent = (template: string) =>
  `<script setup lang="ts" generic="Row">\n</script><template>${template}</template>`

// The last case has `>` inside a quoted attribute, which must not count as the end of the tag.
test.each([
  ['<img :src="cover" alt="">', '<img fetchpriority="low" :src="deferUrl(cover)" alt="">'],
  ['<img :src />', '<img fetchpriority="low" :src="deferUrl(src)" />'],
  [
    '<img v-if="a > 1" :src="b ? c : d" />',
    '<img fetchpriority="low" v-if="a > 1" :src="deferUrl(b ? c : d)" />',
  ],
])('defers the image %s', (tag, expected) => {
  const code = transform.handler(createComponent(tag))
  expect(code).toContain(expected)
  expect(code).toContain(`generic="Row">import { deferUrl } from 'kit/loading/deferred';`)
})

test('does not defer other components and images with a static URL', () => {
  expect(transform.handler(createComponent('<Picture :src="a" />'))).toBe(
    createComponent('<Picture :src="a" />'),
  )
  // Only `deferUrl` is ruled out here, because an image with a static URL still gets the low
  // priority.
  expect(transform.handler(createComponent('<img src="a.svg">'))).not.toContain('deferUrl')
})
