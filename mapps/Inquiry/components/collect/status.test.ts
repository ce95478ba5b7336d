/*
 * Checks a topic's status one second outside and exactly on both ends of its time, then when it is
 * offline or has no end.
 */
import { afterEach, expect, test, vi } from 'vitest'
import type { CollectActivity } from '#api/collect'
import { getActivityStatus } from './status'

// Without this the faked clock would outlast its test.
afterEach(() => {
  vi.useRealTimers()
})

const topic = {
  startTime: '2024-05-01 08:00:00',
  endTime: '2024-05-31 18:00:00',
} as CollectActivity

test.each([
  ['2024-05-01T07:59:59', {}, 0, '未开始'],
  ['2024-05-01T08:00:00', {}, 1, '征集中'],
  ['2024-05-31T18:00:00', {}, 1, '征集中'],
  ['2024-05-31T18:00:01', {}, 2, '已结束'],
  ['2024-05-10T12:00:00', { status: 2 }, -1, '已下线'],
  ['2024-05-10T12:00:00', { endTime: '' }, 1, ''],
])('at %s a topic %o has status %i', (now, more, type, text) => {
  // Set before the call, since the status is computed from `Date.now()`.
  vi.useFakeTimers({ now: new Date(now) })
  expect(getActivityStatus({ ...topic, ...more })).toEqual({ type, text })
})
