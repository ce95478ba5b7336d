/*
 * Samples the fade before, at, within and beyond its range: halfway, at 44, opacity is 0.4 + 0.3
 * and grey is 255 - 76.5, rounded down to 178.
 */
import { expect, test } from 'vitest'
import { barTone } from './barTone'

test.each([
  [-20, 0.4, 'rgb(255, 255, 255)'], // pulled down beyond its beginning
  [0, 0.4, 'rgb(255, 255, 255)'],
  [44, 0.7, 'rgb(178, 178, 178)'],
  [88, 1, 'rgb(104, 104, 104)'],
  [900, 1, 'rgb(104, 104, 104)'],
])('after %i pixels', (scrollTop, opacity, color) =>
  expect(barTone(scrollTop)).toEqual({ opacity: expect.closeTo(opacity), color }),
)
