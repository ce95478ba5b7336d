/*
 * Checks which services are left for different people, and in which order, by running one list of
 * items through `servicesFor`.
 */
import { expect, test } from 'vitest'
import { servicesFor } from './roles'

/**
 * `sort` falls as the index grows, so the expected names run backwards: `news` has -6 and precedes
 * `sign` with 0. The blank alias, the hidden item and the one without an alias must drop out for
 * everybody.
 */
const items = [
  'sign',
  'order',
  'wish_apply',
  'wisher',
  'activity_show',
  'practical_task',
  'news',
  ' ',
]
  .map((alias, index) => ({ id: alias, alias, isshow: '1', sort: -index }))
  .concat({ id: 'off', alias: 'off', isshow: '0', sort: 0 })
  .concat({ id: 'nameless', alias: null as never, isshow: '1', sort: 0 })

test.each([
  ['a guest', { isKnown: false, info: {} }, ['news', 'wish_apply', 'order', 'sign']],
  ['somebody unknown so far', { isKnown: true }, ['news', 'order']],
  [
    'a manager of an organisation that takes no part',
    { isKnown: true, info: { vt: {}, org: { orgType: '4' } } },
    ['news', 'wisher', 'order', 'sign'],
  ],
  [
    'a manager of another one',
    { isKnown: true, info: { org: { orgType: 1 } } },
    ['news', 'practical_task', 'activity_show', 'wisher', 'wish_apply', 'order', 'sign'],
  ],
])('%s', (_who, person, names) =>
  expect(servicesFor(items, person).map(({ id }) => id)).toEqual(names),
)
