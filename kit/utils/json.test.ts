import { expect, test } from 'vitest'
import { reactive } from 'vue'
import { parseJson, readJson, sentLength, sift } from './json'

test('what is null is missing, however deep it lies, and a list still counts as long as it was', () => {
  const text =
    '{"files":null,"name":"","post":{"topics":null,"likes":0},"list":[{"id":1,"to":null},null]}'
  const answer = parseJson<{ list: object[] }>(text)!
  expect(answer).toStrictEqual({ name: '', post: { likes: 0 }, list: [{ id: 1 }] })
  expect(sentLength(answer.list)).toBe(2)
  expect(sentLength(reactive(answer).list)).toBe(2)
  expect(sentLength(sift(answer.list, () => false))).toBe(2)
})

test.each(['null', '', '{"id":', undefined, 7])('%s says nothing', (text) =>
  expect(readJson(text)).toBeUndefined(),
)
