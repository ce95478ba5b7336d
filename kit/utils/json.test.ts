import { expect, test } from 'vitest'
import { reactive } from 'vue'
import { parseJson, tryParseJson, originalLength, filterRows } from './json'

test('what is null is missing, however deep it lies, and a list still counts as long as it was', () => {
  const text =
    '{"files":null,"name":"","post":{"topics":null,"likes":0},"list":[{"id":1,"to":null},null]}'
  const answer = parseJson<{ list: object[] }>(text)!
  expect(answer).toStrictEqual({ name: '', post: { likes: 0 }, list: [{ id: 1 }] })
  expect(originalLength(answer.list)).toBe(2)
  expect(originalLength(reactive(answer).list)).toBe(2)
  expect(originalLength(filterRows(answer.list, () => false))).toBe(2)
})

test.each(['null', '', '{"id":', undefined, 7])('%s says nothing', (text) =>
  expect(tryParseJson(text)).toBeUndefined(),
)
