/*
 * Checks the pure time rules of ./schedule against a fixed NOW, so no clock has to be faked.
 * Packets are built by their distance from it: `sent` counts back to the creation, `announced`
 * counts ahead to the opening, with negative numbers for the past.
 */
import { expect, test } from 'vitest'
import type { RedPacket } from '#records'
import { inOrder, isRaining, secondsLeft, waitOf } from './schedule'

const NOW = 1_800_000_000_000
const [RAIN, CARD] = [1, 2]

const sent = (batchNo: string, hbStyle: number, ago: number): RedPacket => ({
  batchNo,
  hbStyle,
  delayedFlag: 0,
  createTime: NOW - ago,
})
const announced = (batchNo: string, hbStyle: number, ahead: number): RedPacket => ({
  batchNo,
  hbStyle,
  delayedFlag: 1,
  createTime: NOW - 9e6,
  delayedTime: NOW + ahead,
})

test('the next packet leads, then come the latest; a rain goes when it is over', () => {
  const packets = [
    sent('old card', CARD, 3_600_000),
    announced('later', CARD, 480_000),
    sent('over', RAIN, 10_000),
    announced('next', RAIN, 300_000),
    sent('falling', RAIN, 9_999),
    announced('opened', CARD, -60_000),
  ]
  const order = inOrder(packets, NOW).map(({ batchNo }) => batchNo)
  // At 10,000 ms a rain's age is 10 and it goes; at 9,999 ms it is cut to 9 and stays. 'opened'
  // was announced, but its time has passed, so it is sorted among the latest.
  expect(order).toEqual(['next', 'later', 'falling', 'opened', 'old card'])
})

// Up to 1000 ms ahead counts as open. An age of 2 (2999 ms) still gets all 10 seconds, while an
// age of 4 gets 10 - 4 = 6.
test.each([
  { ahead: 1500, wait: 1500, rains: false, seconds: 10 },
  { ahead: 500, wait: 0, rains: true, seconds: 10 },
  { ahead: -2999, wait: 0, rains: true, seconds: 10 },
  { ahead: -4000, wait: 0, rains: true, seconds: 6 },
  { ahead: -9999, wait: 0, rains: true, seconds: 1 },
  { ahead: -10_000, wait: 0, rains: false, seconds: 0 },
])('a rain $ahead ms ahead', ({ ahead, wait, rains, seconds }) => {
  const packet = announced('rain', RAIN, ahead)
  expect(waitOf(packet, NOW)).toBe(wait)
  expect(isRaining(packet, NOW)).toBe(rains)
  expect(secondsLeft(packet, NOW)).toBe(seconds)
})
