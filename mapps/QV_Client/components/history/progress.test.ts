/*
 * Pins down label, percentage and finished flag for both units: seconds for television,
 * milliseconds for radio. Positions past the end are capped at the length, and without a usable
 * length the label stays empty.
 */
import { expect, test } from 'vitest'
import type { HistoryEntry, HistoryKind } from './hostHistory'
import { progressOf } from './progress'

const finished = { isFinished: true }

// 90.7 of 7200 seconds gives `01:30` and 1 percent; minutes run on past 60, hence `120:00`.
// `isFinished` fills the bar for television but changes nothing for radio.
test.each<
  [HistoryKind, Partial<HistoryEntry>, label: string, percent: number, isFinished: boolean]
>([
  ['tv', { currentSecond: 125, durationSecond: 600 }, '02:05 / 10:00', 21, false],
  ['tv', { currentSecond: 125, durationSecond: 600, ...finished }, '10:00 / 10:00', 100, true],
  ['tv', { currentSecond: 0, progress: 90.7, length: 7200 }, '01:30 / 120:00', 1, false],
  ['tv', { currentSecond: 700, durationSecond: 600 }, '10:00 / 10:00', 100, true],
  ['tv', { currentSecond: 125, ...finished }, '', 0, true],
  ['radio', { progress: 30_000, length: 90_000 }, '00:30 / 01:30', 33, false],
  ['radio', { progress: 95_000, length: 90_000 }, '01:30 / 01:30', 100, true],
  ['radio', { progress: 30_000, length: 90_000, ...finished }, '00:30 / 01:30', 33, false],
  ['radio', { progress: -5, length: NaN }, '', 0, false],
])('%s, %j: %j', (kind, entry, label, percent, isFinished) => {
  const progress = progressOf(kind, { id: '1', ...entry })
  expect(progress).toMatchObject({ label, isFinished })
  // Rounded because 125 of 600 is 20.83 percent, listed as 21.
  expect(Math.round(progress.percent)).toBe(percent)
})
