/*
 * Checks which label and action a wish offers, by the list it stands in, who looks at it and how
 * far it has come.
 */
import { expect, test } from 'vitest'
import { findAction, type WishMode } from './actions'

const wish = { id: '1', userId: 'asker', volunteerId: 'helper', state: 2 }

const asker = { userId: 'asker', volunteerId: 'other' }
const helper = { userId: 'u', volunteerId: 'helper' }
const volunteer = { userId: 'u', volunteerId: 'other' }
/**
 * An empty volunteer id means that the reader is known to be no volunteer, so claiming isn't
 * offered. The unknown viewer `{}` has none at all and may try.
 */
const reader = { userId: 'u', volunteerId: '' }

// The texts stand for the claim states 1, 2, 3, 4 and 0 in turn. "!" marks those that can be
// tapped, and undefined means that nothing is shown.
test.each<[WishMode, string, object, (string | undefined)[]]>([
  ['home', 'the asker', asker, ['未认领', '已认领', '已认领', '已认领', undefined]],
  ['home', 'the claimer', helper, ['认领!', '反馈!', '反馈中', '已认领', undefined]],
  ['home', 'another volunteer', volunteer, ['认领!', '已认领', undefined, '已认领', undefined]],
  ['home', 'a reader', reader, ['未认领', '已认领', undefined, '已认领', undefined]],
  ['home', 'somebody unknown', {}, ['认领!', '已认领', undefined, '已认领', undefined]],
  ['mine', 'the asker', asker, ['未认领', '已认领', '已认领', '已认领', '已认领']],
  ['claim', 'the claimer', helper, [undefined, '反馈!', '反馈中', '已反馈', undefined]],
])('%s: what %s can do as a wish goes on', (mode, _who, viewer, texts) => {
  const found = [1, 2, 3, 4, 0].map((claimState) =>
    findAction({ ...wish, claimState }, mode, viewer),
  )
  expect(found.map((one) => one && one.text + (one.does ? '!' : ''))).toEqual(texts)
})

// Two empty user ids must not count as the same person, or the volunteer would be shown the wish
// as their own and couldn't claim it.
test('nobody claims a wish that is not approved, nor is one without an asker everybody’s own', () => {
  expect(findAction({ ...wish, state: 1, claimState: 1 }, 'home', volunteer)).toBeUndefined()
  const strange = { id: '1', state: 2, claimState: 1, userId: '' }
  expect(findAction(strange, 'home', { userId: '', volunteerId: 'v' })?.does).toBe('claim')
})
