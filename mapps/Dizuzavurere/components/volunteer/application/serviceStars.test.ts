/*
 * Checks the values around the first and last steps, and that missing minutes give no stars.
 */
import { expect, test } from 'vitest'
import { serviceStars } from './serviceStars'

test.each([
  [undefined, 0],
  [0, 0],
  [1, 0.5],
  ['59', 0.5],
  [60, 1],
  [300, 1.5],
  [14399, 4.5],
  [14400, 5],
])('%s minutes: %d', (minutes, stars) => expect(serviceStars(minutes)).toBe(stars))
