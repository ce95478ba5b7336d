/*
 * Checks how a service's regions are matched to an address and which address is then picked for an
 * order. The shared addresses differ only in id, third-level code and default flag, so each
 * expectation turns on one of these.
 */
import { beforeEach, expect, test } from 'vitest'
import type { OrderAddress } from '#api/addresses'
import {
  isAddressInRegions,
  pickAddressInRegions,
  pickOrderAddress,
  saveSelectedAddressId,
} from './addresses'

const address = (id: string, regionThirdCode: string, isDefault: unknown = 0) =>
  ({
    id,
    regionFirstCode: 'a',
    regionSecondCode: 'b',
    regionThirdCode,
    isDefault,
    contacts: '',
    contactNumber: '',
    detailAddress: '',
  }) as OrderAddress

const [first, usual, far] = [address('1', 'c'), address('2', 'd', '1'), address('3', 'e')]
// A remembered id would otherwise decide later picks that pass none.
beforeEach(() => localStorage.clear())

// The deepest code given decides alone: 'x' fails against 'b' although the first level matches.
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
  // Address 3 is still remembered, but the regions filter first and leave only address 1.
  expect(pickAddressInRegions(all, [{ regionThirdCode: 'c' }])).toBe(first)
  expect(pickOrderAddress([])).toBeUndefined()
})
