/*
 * Checks drawMap's paths and name positions on a small invented map, then that the built-in
 * districts are named as in the dictionary.
 */
import { expect, test } from 'vitest'
import { dictionary } from '../../../../mock/server/data/inquiry/dictionary.ts'
import districts from '../../public/static/map/districts.json'
import { drawMap, type CityMap } from './cityMap'

test('a map stands in the middle, as large as it fits, with its names in place', () => {
  const square = (west: number, south: number): [number, number][] => [
    [west, south],
    [west + 2, south],
    [west + 2, south + 1],
    [west, south + 1],
  ]
  const map: CityMap = {
    features: [
      {
        properties: { name: '东', center: [9, 60] },
        geometry: { type: 'Polygon', coordinates: [square(8, 59.5)] },
      },
      {
        properties: { name: '西', center: [7, 60] },
        geometry: { type: 'MultiPolygon', coordinates: [[square(6, 59.5)]] },
      },
    ],
  }
  // At 60 degrees north, two degrees to the east are as long as one to the north.
  const [east, west] = drawMap(map, 200, 300)
  // The map spans 4 by 1 degrees, so the width sets the scale: 200 / 4 / 0.5 gives 100 pixels per
  // degree north, where the height would allow 300.
  expect(east!.path).toBe('M100.0,200.0 200.0,200.0 200.0,100.0 100.0,100.0Z')
  expect(west!.path).toBe('M0.0,200.0 100.0,200.0 100.0,100.0 0.0,100.0Z')
  // SHIFTS moves the first name 8 down, from 150 to 158; index 1 has no entry, so the second stays
  // on its centre.
  expect([east!.x, east!.y].map(Math.round)).toEqual([150, 158])
  expect([west!.x, west!.y].map(Math.round)).toEqual([50, 150])
})

test('the districts have the names of the dictionary', () => {
  const names = districts.features.map(({ properties }) => properties.name)
  // Order counts too, since SHIFTS finds a district by its index.
  expect(names).toEqual(dictionary.regionalClassify.slice(0, 18).map(({ name }) => name))
})
