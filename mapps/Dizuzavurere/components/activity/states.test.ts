/*
 * Checks that `tagOf` shows unapproved states to the recruiting side only, while others see the
 * stage, or the `status` text where the stage is undefined.
 */
import { expect, test } from 'vitest'
import { tagOf } from './states'

test.each([
  { state: 2, stage: 2, own: '招募中', others: '招募中' },
  { state: 3, stage: 2, own: '未通过', others: '招募中' },
  { state: 0, stage: 1, own: '未提交', others: '未开始' },
  { state: 2, stage: undefined, own: '筹备中', others: '筹备中' },
])('an activity of state $state and stage $stage is $own to who recruits', (row) => {
  const { own, others, ...stands } = row
  const activity = { id: '1', status: '筹备中', ...stands }
  expect(tagOf(activity, true).text).toBe(own)
  expect(tagOf(activity).text).toBe(others)
})
