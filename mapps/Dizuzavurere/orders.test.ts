/*
 * Checks the helpers around placing an order: which address a service comes to, how regions,
 * durations and times read, and how chosen regions pass between pages. Addresses are compared by
 * identity, so a pick must return the very object from the list. The storage is emptied before
 * each test, since choices are remembered between calls.
 */
import { beforeEach, expect, test } from 'vitest'
import type { OrderAddress } from '#api/addresses'
import { saveCreateAreaResult, takeCreateAreaResult } from '#areaRange'
import { formatDateTimeMinutes, formatRegionText, formatServiceMinutes } from '#orders'
import {
  isAddressInRegions,
  pickAddressInRegions,
  pickOrderAddress,
  saveSelectedAddressId,
} from '#serviceAddresses'

const address = (id: string, regionThirdCode: string, isDefault: unknown = 0) =>
  ({
    ...{ id, regionFirstCode: 'a', regionSecondCode: 'b', regionThirdCode, isDefault },
    ...{ contacts: '', contactNumber: '', detailAddress: '' },
  }) as OrderAddress

/**
 * All three share the first two region codes and differ in the third; only `usual` is the default,
 * marked by the text '1'.
 */
const [first, usual, far] = [address('1', 'c'), address('2', 'd', '1'), address('3', 'e')]
beforeEach(() => localStorage.clear())

// One matching region is enough, and only the codes that it names are compared. No regions at all,
// or one without codes, therefore means everywhere.
test.each([
  [[], true],
  [[{ regionSecondCode: 'b' }], true],
  [[{ regionFirstCode: 'a', regionSecondCode: 'x' }], false],
  [[{ regionThirdCode: 'd' }, { regionThirdCode: 'c' }], true],
  [[{}], true],
])('a service for %j comes to the address: %s', (regions, comes) =>
  expect(isAddressInRegions(first, regions)).toBe(comes),
)

test('the address that was chosen last counts where the service comes, else the default one', () => {
  const all = [first, usual, far]
  expect(pickOrderAddress(all)).toBe(usual)
  saveSelectedAddressId('3')
  expect(pickOrderAddress(all)).toBe(far)
  // The remembered address 3 lies in "e" and the default one in "d", so neither is served and the
  // first that lies in "c" is picked.
  expect(pickAddressInRegions(all, [{ regionThirdCode: 'c' }])).toBe(first)
  expect(pickOrderAddress([])).toBeUndefined()
})

// Regions of level 2 under the same first region are gathered in brackets behind its name, which
// is written once.
test.each([
  [[], '--'],
  [[{ regionLevel: 1, regionFirst: '城东区' }], '城东区'],
  [
    ['柳溪街道', '云门街道'].map((regionSecond) => ({
      ...{ regionLevel: '2', regionFirst: '城东区', regionSecond },
    })),
    '城东区（柳溪街道、云门街道）',
  ],
  [
    [{ regionLevel: 3, regionFirst: '城东区', regionSecond: '柳溪街道', regionThird: '东湖社区' }],
    '城东区柳溪街道东湖社区',
  ],
])('the regions %j read "%s"', (regions, text) => expect(formatRegionText(regions)).toBe(text))

// 150 minutes are 2 × 60 + 30. A part that is zero is left out, and negative or unreadable values
// read as zero hours.
test.each([
  [150, '2小时30分'],
  [45, '45分'],
  ['120', '2小时'],
  [-1, '0小时'],
  ['x', '0小时'],
])('%j minutes read "%s"', (minutes, text) => expect(formatServiceMinutes(minutes)).toBe(text))

// A date without a time stays without one, rather than gaining 00:00.
test.each([
  ['2024-05-01T08:05:09.123', '2024-05-01 08:05'],
  ['2024/05/01', '2024-05-01'],
  ['', '--'],
])('%j without seconds is "%s"', (time, text) => expect(formatDateTimeMinutes(time)).toBe(text))

test('chosen regions are taken once', () => {
  const result = { areaText: '城东区', areaJson: '[]', regionList: [] }
  saveCreateAreaResult(result)
  expect(takeCreateAreaResult()).toEqual(result)
  expect(takeCreateAreaResult()).toBeUndefined()
})
