/*
 * Checks the week of the sign-in calendar: its days, the state of each, their awards and the title
 * above them. The cases build a week around a fixed day and pair it with an activity and the
 * reader's progress, so nothing depends on the real clock.
 */
import { expect, test } from 'vitest'
import type { ActivityModel, SignRule } from '#api/signIn'
import { awardsOf, stateOf, titleOf, weekOf } from './days'

/** Of January 2027, whose first Monday is the 4th. */
const on = (day: number, hour = 12) => weekOf(new Date(2027, 0, day, hour))
/**
 * Unless a case says otherwise, the activity has long begun, has no end, and today isn't signed
 * yet.
 */
const of = (
  ruleInfo: SignRule,
  progress: Partial<ActivityModel> = {},
  startTime = '2026-12-01',
) => ({
  activity: { id: 'a', startTime, endTime: '', ruleInfo },
  progress: { id: 'a', currentSign: 0, ...progress },
})

test('a week begins on Monday and has one today', () => {
  expect(on(10).map(({ distance }) => distance)).toEqual([-6, -5, -4, -3, -2, -1, 0])
  expect(on(4).map(({ name }) => name)).toEqual(['1.4', '1.5', '1.6', '1.7', '1.8', '1.9', '1.10'])
})

// The 6th counts although the activity began at 10:00, because a day that is over is judged by its
// last second. Without a start, even today is outside.
test('what was before the activity is none of it, the day on which it began is', () => {
  const signing = of({}, {}, '2027-01-06 10:00:00')
  const states = on(8).map((day) => stateOf(signing, day))
  expect(states).toEqual(['outside', 'outside', 'missed', 'missed', 'open', 'ahead', 'ahead'])
  expect(stateOf(of({}, {}, ''), on(8)[4]!)).toBe('outside')
})

// Today is the 8th, so a range of 2 reaches back to the 6th; the 4th and 5th are in the cycle but
// too far away.
test('missed days can be made up for as far back as the activity allows', () => {
  const signing = of(
    { repairSignOpen: 1, repairSignRangeDays: 2 },
    {
      currentStartDate: '2027-01-04',
      currentEndDate: '2027-01-31',
      currentSign: 1,
      cycleList: [{ signDateList: ['2027-01-07'] }],
    },
  )
  const states = on(8).map((day) => stateOf(signing, day))
  expect(states.slice(0, 5)).toEqual(['missed', 'missed', 'repairable', 'signed', 'signed'])
})

// Saturday is 3 days ahead. Before signing today, 3 signed + 3 ahead + 1 for today makes 7;
// afterwards today is already in the count, so 4 + 3 does.
test('a reward for seven days in a row stands on the seventh', () => {
  const rule: SignRule = {
    continueSignType: 1,
    continueSignAward: 1,
    continueSignAwardList: [{ signDays: 7, awardType: 3 }],
  }
  const [, , , , , saturday] = on(6)
  expect(awardsOf(of(rule, { continuityDays: 3 }), saturday!).streak).toEqual({ text: '券' })
  const signed = of(rule, { continuityDays: 4, currentSign: 1 })
  expect(awardsOf(signed, saturday!).streak).toEqual({ text: '券' })
})

test('daily money has its unit below it', () => {
  const rule: SignRule = { perSignAward: 1, perSignAwardType: 5, perSignCoinCount: 2.5 }
  expect(awardsOf(of(rule), on(6)[2]!).daily).toEqual({ text: '+2.5', unit: '余额' })
})

// Without a `continueSignType` the title falls back to days in a row, which are missing here and
// so read 0 despite the 5 in all.
test.each<[SignRule, string]>([
  [{ continueSignType: 2, signCycleType: 2 }, '本月累计签到5天'],
  [{ continueSignType: 2 }, '累计签到5天'],
  [{}, '连续签到0天'],
])('%j: %s', (rule, title) => expect(titleOf(of(rule, { cumulativeDays: 5 }))).toBe(title))
