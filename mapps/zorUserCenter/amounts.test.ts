/*
 * Tries out two helpers on fixed values: the rounding of amounts, where 2.499 becomes "2.50" and
 * then "2.5", and the order of versions.
 */
import { expect, test } from 'vitest'
import { formatAmount } from '#amounts'
import { isLater } from '#hostVersion'

test('amounts have two decimals at most, and none that say nothing', () => {
  expect([3, 2.5, 2.499, 0.004, 12.345].map(formatAmount)).toEqual([
    '3',
    '2.5',
    '2.5',
    '0',
    '12.35',
  ])
})

test('versions are compared part by part', () => {
  // Parts compare as numbers, since as text "10.0" would come before "9.9"; equal versions aren't
  // later.
  const pairs = [
    ['2.0.1', '2.0'],
    ['2.0', '2.0.0'],
    ['1.x', '1.0'],
    ['10.0', '9.9'],
    ['1.9', '2.0'],
  ]
  expect(pairs.map(([one, other]) => isLater(one!, other!))).toEqual([
    true,
    false,
    false,
    true,
    false,
  ])
})
