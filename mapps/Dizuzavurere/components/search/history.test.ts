/*
 * Checks how the search history is read from storage, ordered and cut to ten, and that it is kept
 * apart by user.
 */
import { beforeEach, expect, test } from 'vitest'
import { nextTick } from 'vue'
import { setUser } from 'kit/user'
import { useSearchHistory } from './history'

/**
 * The key of guests, without an id at its end, so these cases need that no user is set.
 */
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
  // It reaches storage after the first instance has read it. Remembering j then makes it the
  // eleventh and pushes it out.
  useSearchHistory().remember('other')
  for (const words of [...'abcdefghij', 'c']) remember(words)
  expect(history.value.join('')).toBe('cjihgfedba')
  remember('k')
  expect(useSearchHistory().history.value.join('')).toBe('kcjihgfedb')
  forget()
  expect(useSearchHistory().history.value).toEqual([])
})

test('the next user of the phone does not see what the previous one has searched for, who finds it again later', async () => {
  setUser({ id: 'a' })
  const { history, remember } = useSearchHistory()
  remember('低保申请')
  for (const [id, words] of [
    ['b', []],
    [undefined, []],
    ['a', ['低保申请']],
  ] as const) {
    setUser({ id })
    // The history is read anew by a watcher, which runs only after this tick.
    await nextTick()
    expect(history.value, `user ${id}`).toEqual(words)
  }
})
