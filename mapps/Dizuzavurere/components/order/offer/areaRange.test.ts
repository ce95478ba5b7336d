/*
 * Checks that saved regions come back unchanged from the first take, which also removes them.
 */
import { expect, test } from 'vitest'
import { saveCreateAreaResult, takeCreateAreaResult } from './areaRange'

test('chosen regions are taken once', () => {
  const result = { areaText: '城东区', areaJson: '[]', regionList: [] }
  saveCreateAreaResult(result)
  expect(takeCreateAreaResult()).toEqual(result)
  expect(takeCreateAreaResult()).toBeUndefined()
})
