/*
 * Checks which reason, if any, is given for keeping back a wish's contact, depending on the reader
 * and the state of the review.
 */
import { expect, test } from 'vitest'
import { whyWithheld } from './contact'

const wish = { id: 'w', userId: 'wang', state: 2, volunteerId: 'v1', claimState: 2 }

// The publisher and the claimer get no reason even where the wish isn't approved, while another
// volunteer gets one in states 1 and 3. One state is given as text and converted below.
test.each([
  ['its publisher', 2, { userId: 'wang' }, undefined],
  ['its publisher, before its review', 1, { userId: 'wang' }, undefined],
  ['who has claimed it', 2, { userId: 'lin', volunteerId: 'v1' }, undefined],
  [
    'who has claimed it, when it was taken back',
    3,
    { userId: 'lin', volunteerId: 'v1' },
    undefined,
  ],
  ['another volunteer', '2', { userId: 'zhou', volunteerId: 'v2' }, undefined],
  ['a volunteer, before its review', 1, { userId: 'zhou', volunteerId: 'v2' }, 'fromAll'],
  ['a volunteer, when it was rejected', 3, { userId: 'zhou', volunteerId: 'v2' }, 'fromAll'],
  ['another reader', 2, { userId: 'chen', volunteerId: '' }, 'fromReaders'],
  ['a guest', 2, {}, 'fromStrangers'],
])('the contact of a wish and %s', (_who, state, reader, why) =>
  expect(whyWithheld({ ...wish, state: Number(state) }, reader)).toBe(why),
)
