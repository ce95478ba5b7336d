import { expect, test, vi } from 'vitest'
import { getOffersFile } from './offers'

const file = vi.hoisted(() => ({ status: undefined as unknown, list: [] }))
vi.mock('#http', () => ({}))
vi.mock('#api/page', () => ({ getJsonData: async () => [file, undefined] }))

test.each([
  [200, true],
  ['200', false],
  [undefined, false],
])('a list of offers with the status %j counts: %s', async (status, counts) => {
  file.status = status
  expect((await getOffersFile('/offers.json'))[0]).toBe(counts ? file : undefined)
})
