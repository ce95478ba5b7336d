import { expect, test } from 'vitest'
import { textFirst } from './deferImages'

const transform = textFirst().transform as { handler: (code: string) => string }
const component = (template: string) =>
  `<script setup lang="ts" generic="Row">\n</script><template>${template}</template>`

test.each([
  ['<img :src="cover" alt="">', '<img fetchpriority="low" :src="deferUrl(cover)" alt="">'],
  ['<img :src />', '<img fetchpriority="low" :src="deferUrl(src)" />'],
  [
    '<img v-if="a > 1" :src="b ? c : d" />',
    '<img fetchpriority="low" v-if="a > 1" :src="deferUrl(b ? c : d)" />',
  ],
])('%s waits for the texts', (written, built) => {
  const code = transform.handler(component(written))
  expect(code).toContain(built)
  expect(code).toContain(`generic="Row">import { deferUrl } from 'kit/loading/deferred';`)
})

test('what is no picture, or has a fixed address, is left as it is', () => {
  expect(transform.handler(component('<Picture :src="a" />'))).toBe(
    component('<Picture :src="a" />'),
  )
  expect(transform.handler(component('<img src="a.svg">'))).not.toContain('deferUrl')
})
