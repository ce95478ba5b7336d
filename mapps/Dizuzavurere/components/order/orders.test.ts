/*
 * Checks the texts shown for regions, durations and times, including what stands in for empty or
 * unusable values.
 */
import { expect, test } from 'vitest'
import { formatDateTimeMinutes, formatRegionText, formatServiceMinutes } from './orders'

// The level may be text; several regions of level 2 share the first one's regionFirst before the
// brackets.
test.each([
  [[], '--'],
  [[{ regionLevel: 1, regionFirst: '城东区' }], '城东区'],
  [
    ['柳溪街道', '云门街道'].map((regionSecond) => ({
      regionLevel: '2',
      regionFirst: '城东区',
      regionSecond,
    })),
    '城东区（柳溪街道、云门街道）',
  ],
  [
    [{ regionLevel: 3, regionFirst: '城东区', regionSecond: '柳溪街道', regionThird: '东湖社区' }],
    '城东区柳溪街道东湖社区',
  ],
])('the regions %j read "%s"', (regions, text) => expect(formatRegionText(regions)).toBe(text))

// 150 is 2 × 60 + 30; a part that is zero is dropped, and negative or non-numeric input reads as
// zero hours.
test.each([
  [150, '2小时30分'],
  [45, '45分'],
  ['120', '2小时'],
  [-1, '0小时'],
  ['x', '0小时'],
])('%j minutes read "%s"', (minutes, text) => expect(formatServiceMinutes(minutes)).toBe(text))

test.each([
  ['2024-05-01T08:05:09.123', '2024-05-01 08:05'],
  ['2024/05/01', '2024-05-01'],
  ['', '--'],
])('%j without seconds is "%s"', (time, text) => expect(formatDateTimeMinutes(time)).toBe(text))
