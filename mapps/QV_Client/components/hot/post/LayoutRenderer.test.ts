/*
 * Mounts the real renderer in a detached element and looks at the markup. One test maps
 * mListpattern to a layout; the other reads the line below the title with its options off and on.
 */
import { expect, test } from 'vitest'
import { createApp } from 'vue'
import LayoutRenderer from './LayoutRenderer.vue'
import type { PostCard } from './post'

function draw(props: PostCard) {
  const place = document.createElement('div')
  createApp(LayoutRenderer, { ...props }).mount(place)
  return place
}

test.each([
  ['small', { mListpattern: 1 }],
  ['small', { mListpattern: 7 }],
  ['small', { mListpattern: 8 }],
  ['small', { mListpattern: 10 }],
  ['large', { mListpattern: 0, data: { mListpattern: 2 } }],
  ['triple', { mListpattern: 3, data: { mListpattern: 2 } }],
  ['text', { mListpattern: 4 }],
  ['text', { mListpattern: '2' }],
  ['text', {}],
])('the %s layout for %o', (layout, item) => {
  // 0 gives way to the 2 in data, while 3 wins over it; the string '2' isn't a number and falls
  // back to text.
  expect(draw({ item }).querySelector(`.${layout}-layout`)).not.toBeNull()
})

test('the line below the title tells what is asked for, wherever the post has it', () => {
  // Each field is found differently: the outer mediaName wins, orgName stands only in data, and
  // "soon" is no date, so the publishTime in data is shown.
  const item = {
    mediaName: '云岭发布',
    publishTime: 'soon',
    data: { mediaName: '别的', orgName: '云岭融媒', publishTime: '2027-01-31 08:05:00' },
  }
  const words = (props: PostCard) => draw({ item, ...props }).querySelector('.post-info')!
  expect(words({}).textContent).toBe('2027-01-31')
  expect(words({ isOrg: true, isInfo: true, source: '推荐' }).textContent).toBe(
    '推荐云岭融媒云岭发布2027-01-31',
  )
})
