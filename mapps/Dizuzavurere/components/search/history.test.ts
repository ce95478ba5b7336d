import { beforeEach, expect, test } from 'vitest'
import { useSearchHistory } from './history'

const KEY = 'civilization_search_history_shared'
beforeEach(() => localStorage.clear())

test.each([
  ['[" 路灯 ", "", 5]', ['路灯', '5']],
  ['{"a":1}', []],
  ['no list', []],
])('%s was searched for', (kept, words) => {
  localStorage.setItem(KEY, kept)
  expect(useSearchHistory().history.value).toEqual(words)
})

test('the latest ten stand there once each, also those of other windows', () => {
  const { history, remember, forget } = useSearchHistory()
  useSearchHistory().remember('other')
  for (const words of [...'abcdefghij', 'c']) remember(words)
  expect(history.value.join('')).toBe('cjihgfedba')
  remember('k')
  expect(useSearchHistory().history.value.join('')).toBe('kcjihgfedb')
  forget()
  expect(useSearchHistory().history.value).toEqual([])
})
