/*
 * Checks in whose name a viewer with an organisation and a team can publish shows: the
 * organisation comes first if it may, and the team is there in each case.
 */
import { expect, test } from 'vitest'
import type { Viewer } from '#useViewer'
import { showPublishersOf } from './showPublishers'

const team = { id: 't', name: '晨光队' }

test.each([
  ['a type that is none', { id: 'o', userId: 'm', name: '中心', orgType: 0 }, [1, 'm']],
  ['a type of its own', { id: 'o', userId: 'm', userName: '中心', orgType: '3' }, [3, 'm']],
  ['no right to publish', { id: 'o', userId: 'm', name: '中心', orgType: '4' }, undefined],
  ['no name', { id: 'o', userId: 'm' }, undefined],
])('an organisation with %s, and a team', (_name, org, own) => {
  const viewer = { org, vtGroup: team, userId: 'u', managerId: 'm' } as Viewer
  const [first, ...others] = showPublishersOf(viewer)
  const second = { code: 't', name: '晨光队', objType: 2, operatorId: 'u' }
  // Without an expected organisation the team has to be the only one, and the case ends before own
  // is taken apart.
  if (!own) return expect([first, ...others]).toEqual([second])
  const [orgType, operatorId] = own
  expect(first).toEqual({ code: 'o', name: '中心', objType: 1, orgType, operatorId })
  expect(others).toEqual([second])
})
