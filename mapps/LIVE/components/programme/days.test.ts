/*
 * Checks how entries are grouped by the day on which they begin, and the edges of the time in
 * which one counts as on.
 */
import { expect, test } from 'vitest'
import { isOn, toDays } from './days'

const at = (time: string) => Date.parse(`2027-${time}`)
const toEntry = (name: string, startTime: number) => ({
  name,
  startTime,
  endTime: startTime + 60_000,
})

test('a day holds what begins on it, in the order of time', () => {
  const late = toEntry('late', at('05-01T23:50:00'))
  const next = toEntry('next', at('05-02T00:10:00'))
  const early = toEntry('early', at('05-01T09:30:00'))
  expect(toDays([next, late, early])).toEqual([
    { name: '05月01日', entries: [early, late] },
    { name: '05月02日', entries: [next] },
  ])
})

// `isOn` drops to whole seconds and excludes both ends: 999 ms still falls in the second of the
// start, 59,999 ms in second 59 of 60.
test.each([
  { after: 0, on: false },
  { after: 999, on: false },
  { after: 1000, on: true },
  { after: 59_999, on: true },
  { after: 60_000, on: false },
])('$after ms after its start an entry of a minute is on: $on', ({ after, on }) => {
  const start = at('05-01T09:30:00')
  expect(isOn(toEntry('', start), start + after)).toBe(on)
})
