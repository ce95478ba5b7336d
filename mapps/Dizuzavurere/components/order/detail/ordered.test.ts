/*
 * Checks which single action is offered for an order, depending on the scene it is opened from and
 * on the states of the service, the order and the assignments. The reader is always the volunteer
 * 'me', and states come both as numbers and as text because both must count.
 */
import { expect, test } from 'vitest'
import type { OrderScene } from '#modes'
import { actionOf, type Ordered } from './ordered'

const sent = (distributeVolunteerId: string, state: number) => ({ distributeVolunteerId, state })

// With two assignments and none for 'me', nobody is matched and nothing is offered; a single
// assignment is taken as the reader's even under another id.
test.each<[OrderScene, string, Partial<Ordered>, string | false]>([
  ['service', 'one that is offline', { service: { id: 's', state: 4 } }, 'order'],
  ['service', 'an expired one', { service: { id: 's', state: '5' } }, false],
  ['service', 'one that was ordered', { order: { id: 'o', status: 1 } }, false],
  ['dispatch', 'a new order', { order: { id: 'o', status: '1' } }, 'dispatch'],
  ['receive', 'what others were sent for', { assignments: [sent('a', 1), sent('b', 1)] }, false],
  ['receive', 'a single volunteer', { assignments: [sent('a', 1)] }, 'accept'],
  ['receive', 'what one has accepted', { assignments: [sent('a', 1), sent('me', 2)] }, 'finish'],
  [
    'receive',
    'an expired order',
    { order: { id: 'o', status: 5 }, assignments: [sent('me', 1)] },
    false,
  ],
  ['my-order', 'a finished order', { order: { id: 'o', status: 4 } }, 'score'],
  ['my-order', 'one with a score', { order: { id: 'o', status: 4, score: '3' } }, false],
  ['appraise', 'an order under way', { order: { id: 'o', status: 3 } }, false],
  ['appraise', 'an expired order', { order: { id: 'o', status: 5 } }, 'appraise'],
  ['appraise', 'one with an appraisal', { order: { id: 'o', status: 5 }, appraisal: {} }, false],
])('%s offers for %s', (scene, _what, found, action) => {
  // The case is spread last, so it replaces the defaults; without an order the status counts as 0.
  const whole = { service: { id: 's' }, assignments: [], ...found }
  expect(actionOf(scene, whole, 'me')).toBe(action)
})
