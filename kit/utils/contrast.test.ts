/*
 * Checks that readable colours and texts that aren't hexadecimal stay as written, while lighter
 * colours are darkened.
 */
import { expect, test } from 'vitest'
import { ensureContrast } from './contrast'

test.each([
  ['#1D5ABE', '#1D5ABE'],
  ['#0086FF', 'rgb(0, 110, 209)'],
  ['#FFFFFF', 'rgb(112, 112, 112)'],
  ['#08f', 'rgb(0, 112, 209)'],
  ['red', 'red'],
  ['', ''],
])('%s becomes "%s"', (color, expected) => expect(ensureContrast(color)).toBe(expected))
