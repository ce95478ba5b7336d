/*
 * Checks an unknown place, then one degree of latitude and one of longitude, each starting from
 * 30° north.
 */
import { expect, test } from 'vitest'
import { getDistance } from './distance'

test.each([
  [{ latitude: 0, longitude: 120 }, 0], // a phone that doesn't know says 0
  [{ latitude: 31, longitude: 120 }, '111.32'],
  [{ latitude: 30, longitude: 121 }, '96.41'],
])('from 30° 120° to %o it is %s km', (to, distance) => {
  expect(getDistance({ latitude: 30, longitude: 120 }, to)).toBe(distance)
})
