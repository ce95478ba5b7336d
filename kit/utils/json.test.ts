/*
 * Checks that parsing drops nulls without losing the length that a list had when it arrived.
 */
import { expect, test } from 'vitest'
import { reactive } from 'vue'
import { parseJson, tryParseJson, originalLength, filterAndRememberLength } from './json'

test('nulls are removed at any depth, and the original length of a list is kept', () => {
  const text =
    '{"files":null,"name":"","post":{"topics":null,"likes":0},"list":[{"id":1,"to":null},null]}'
  const response = parseJson<{ list: object[] }>(text)!
  expect(response).toStrictEqual({ name: '', post: { likes: 0 }, list: [{ id: 1 }] })
  expect(originalLength(response.list)).toBe(2)
  // A reactive proxy is another object than the list, so the length is found only through `toRaw`.
  expect(originalLength(reactive(response).list)).toBe(2)
  // The filtered list takes over the remembered 2, not the current length 1.
  expect(originalLength(filterAndRememberLength(response.list, () => false))).toBe(2)
})

test.each(['null', '', '{"id":', undefined, 7])('`tryParseJson` returns undefined for %s', (text) =>
  expect(tryParseJson(text)).toBeUndefined(),
)
