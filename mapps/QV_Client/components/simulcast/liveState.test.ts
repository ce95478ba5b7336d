import { expect, test } from 'vitest'
import { getCountdown, LiveState, liveStateOf } from './liveState'

const { AHEAD, LIVE, REPLAY } = LiveState
const TODAY = '2027-01-31'
const at = (clock: string) => new Date(`${TODAY}T${clock}`).getTime()
const evening = { id: 1, startTime: `${TODAY} 19:00:00`, endTime: `${TODAY} 19:30:00` }

test.each([
  ['18:59:58', AHEAD],
  ['19:00:00', LIVE],
  ['19:29:58', LIVE],
  ['19:30:00', REPLAY],
])('at %s the state of the evening news is %i', (clock, state) => {
  expect(liveStateOf(evening, TODAY, at(clock))).toBe(state)
})

test('what is not from today, or tells no times, is a recording', () => {
  expect(liveStateOf(evening, '2027-01-30', at('19:10:00'))).toBe(REPLAY)
  expect(liveStateOf({ ...evening, endTime: undefined }, TODAY, at('19:10:00'))).toBe(REPLAY)
  expect(liveStateOf({ ...evening, startTime: 'soon' }, TODAY, at('18:00:00'))).toBe(REPLAY)
})

test.each([
  ['15:55:00', '03:05'],
  ['18:00:30', '01:00'],
  ['18:58:59', '00:02'],
  ['18:59:59', '00:01'],
  ['19:00:00', '00:00'],
  ['19:10:00', '00:00'],
])('at %s the viewer waits %s', (clock, countdown) => {
  expect(getCountdown(evening.startTime, at(clock))).toBe(countdown)
})

test('nobody waits for what tells no time', () => {
  expect(getCountdown(undefined, at('18:00:00'))).toBe('00:00')
})
