/*
 * Checks with plain objects, and no request, who may lead an activity, when it counts as elsewhere
 * and which tag each view gets.
 */
import { expect, test } from 'vitest'
import type { Viewer } from '#useViewer'
import { detailTagOf, isElsewhere, leads, type ActivityView } from './activities'

/**
 * The ids start out blank, so a case names only those it is about.
 */
const viewer = (about: object) =>
  ({ userId: '', managerId: '', volunteerId: '', orgId: '', groupId: '', ...about }) as Viewer

test.each([
  { who: 'its publisher', about: { userId: 'p' }, does: true },
  { who: 'who manages the organisation', about: { userId: 'x', managerId: 'p' }, does: true },
  { who: 'the leader of the team', about: { userId: 'x', groupId: 'o' }, does: true },
  { who: 'another reader', about: { userId: 'x', orgId: 'y' }, does: false },
])('$who leads an activity: $does', ({ about, does }) => {
  expect(leads(viewer(about), { id: '1', managerId: 'p', orgId: 'o' })).toBe(does)
})

// Blank ids on both sides would match each other, which is why `leads` turns down an empty id
// before it compares.
test('nobody leads an activity that names no one', () => {
  expect(leads(viewer({}), { id: '1', managerId: '', orgId: '' })).toBe(false)
})

// 'a,b' stands for a volunteer with two areas, and a blank on either side never makes an activity
// elsewhere.
test.each([
  { own: 'a,b', lesseeId: 'b', isOut: false },
  { own: 'a', lesseeId: 'b', isOut: true },
  { own: '', lesseeId: 'b', isOut: false },
  { own: 'a', lesseeId: '', isOut: false },
])('an activity of "$lesseeId" is elsewhere for "$own": $isOut', ({ own, lesseeId, isOut }) => {
  expect(isElsewhere({ id: '1', lesseeId }, viewer({ vt: { lesseeId: own } }))).toBe(isOut)
})

// Approved and at the recruiting stage, an activity reads 进行中 once `isRecruit` is 0. The offline
// tag is kept from the public view alone.
test.each<[string | undefined, ActivityView, object]>([
  ['进行中', 'public', { state: 2, stage: 2, isRecruit: 0 }],
  ['招募中', 'public', { state: 2, stage: 2, isRecruit: 1 }],
  ['已下线', 'participant', { state: 4, stage: 3 }],
  [undefined, 'public', { state: 4, stage: 3 }],
  [undefined, 'publisher', { state: 0, stage: 1 }],
])('it says %s in the %s view of %o', (text, view, about) => {
  expect(detailTagOf({ id: '1', ...about }, view)?.text).toBe(text)
})
