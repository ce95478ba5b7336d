/*
 * Checks `findNear` against a faked map script that answers at once with whatever `answer` holds
 * at that moment.
 */
import { expect, test, vi } from 'vitest'
import { findNear } from './addresses'

/**
 * Hoisted because `vi.mock` is lifted above the imports, and its factory would otherwise run into
 * a constant not yet set.
 */
const answer = vi.hoisted(() => ({ status: 'complete', result: undefined as unknown }))
vi.mock('./mapScript', () => ({
  loadMapScript: async () => ({
    createSearch: () => ({
      searchNearBy: (...[, , , tell]: [string, unknown, number, (...told: unknown[]) => void]) =>
        tell(answer.status, answer.result),
    }),
  }),
}))

const here = { latitude: 25, longitude: 102 }

test('a place is told once, in words, and left out when it lies nowhere', async () => {
  // 'Park' repeats the name and the second 'West' repeats the district, so each is told once.
  // Without an id, the second place gets its longitude, latitude and index: `102.2_25.2_1`.
  const list = [
    {
      id: 'a',
      name: '<b onclick="x">Park</b>',
      adname: 'West',
      address: 'Park',
      location: '102.1,25.1',
    },
    { name: '', district: 'West', address: 'West', location: { lng: '102.2', lat: 25.2 } },
    { id: 'c', name: 'Null island', location: '0,0' },
    { id: 'd', name: 'Nowhere', location: {} },
    { id: 'e', name: 'Gate', address: [], location: { longitude: 102.3, latitude: 25.3 } },
  ]
  answer.result = { list }
  expect(await findNear(here)).toMatchObject([
    { id: 'a', name: 'Park', address: 'West', latitude: 25.1, longitude: 102.1 },
    { id: '102.2_25.2_1', name: '未命名地点', address: 'West' },
    { id: 'e', name: 'Gate', address: 'Gate' },
  ])
})

test('the map service may find nothing, or fail without a word', async () => {
  answer.result = { list: null }
  expect(await findNear(here)).toEqual([])
  // This status outlasts the test; one added below has to set 'complete' again.
  Object.assign(answer, { status: 'error', result: undefined })
  await expect(findNear(here)).rejects.toThrow()
})
