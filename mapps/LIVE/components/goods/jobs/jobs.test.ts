/*
 * Checks the words shown for a job's demands and pay, mostly at the edges: a missing minimum or
 * maximum, a demand that isn't switched on, and a level outside the list.
 */
import { expect, test, vi } from 'vitest'
import { payOf, tagsOf } from './jobs'

// Keeps the real app state and window handling out of these purely textual tests.
vi.mock('#globalData', () => ({ globalData: {}, LiveEnv: {} }))
vi.mock('#windows', () => ({ openNewWindow: vi.fn() }))

// Level 6 is the sixth education; 9 lies beyond the eight and falls back to the first.
test.each([
  [{ workingYearsRequire: 1, minWorkingYears: 1, maxWorkingYears: 3 }, '1-3年经验'],
  [{ workingYearsRequire: 1, maxWorkingYears: 3 }, '0-3年'],
  [{ workingYearsRequire: 1, minWorkingYears: 5 }, '5年以上'],
  [{ workingYearsRequire: 1 }, '经验不限'],
  [{ minWorkingYears: 5 }, '经验不限'],
  [{ educationRequire: 1, minEducation: 6 }, '本科'],
  [{ educationRequire: 1, minEducation: 9 }, '小学'],
  [{ minEducation: 9 }, '学历不限'],
])('%o asks for %s', (job, tag) => {
  expect(tagsOf({ id: '1', ...job })).toContain(tag)
})

test.each([
  [{ isSalaryFace: 1, minimumWage: 3000 }, '面议'],
  [{ minimumWage: 3000, salaryType: 2 }, '3000以上/日'],
  [{ minimumWage: 3000, maximumWage: 5000 }, '3000-5000/月'],
  [{ maximumWage: 30, salaryType: 3 }, '0-30/小时'],
])('%o pays %s', (job, pay) => {
  expect(payOf({ id: '1', ...job })).toBe(pay)
})
