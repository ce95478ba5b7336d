/*
 * Checks that values survive the way through `localStorage`, in which form they are stored, and
 * what callers get when reading or writing fails.
 */
import { expect, test, vi } from 'vitest'
import { getStorage, removeStorage, setStorage } from './storage'

test.each([
  ['a text', '中文 100%', '中文 100%'],
  ['JSON text', '{"type":"video","data":1}', '{"type":"video","data":1}'],
  ['a list', [1, { a: 0 }], '{"type":"object","data":[1,{"a":0}]}'],
  ['a number', 0, '{"type":"number","data":0}'],
  [
    'a text that looks like a stored object',
    '{"type":"number","data":1}',
    '{"type":"string","data":"{\\"type\\":\\"number\\",\\"data\\":1}"}',
  ],
])('%s is stored and read unchanged', (_, value, storedText) => {
  expect(setStorage('key', value)).toBe(true)
  expect(localStorage.getItem('key')).toBe(storedText)
  expect(getStorage('key')).toEqual(value)
})

test('a missing key and broken JSON are read as an empty string', () => {
  setStorage('key', 1)
  removeStorage('key')
  expect(getStorage('key')).toBe('')
  // The text must start like a typed value. Otherwise `getStorage` would return it as plain text
  // and never try to parse it.
  localStorage.setItem('key', '{"type":"object","data":[1,')
  expect(getStorage('key')).toBe('')
})

test('if the storage is full or disabled, nothing throws and `setStorage` returns false', () => {
  const throwError = () => {
    throw new DOMException('', 'QuotaExceededError')
  }
  // `storage.ts` looks up the global `localStorage` on each call, so the stub works although the
  // module was imported before.
  vi.stubGlobal('localStorage', {
    getItem: throwError,
    setItem: throwError,
    removeItem: throwError,
  })
  expect(setStorage('key', 'text')).toBe(false)
  expect(getStorage('key')).toBe('')
  expect(() => removeStorage('key')).not.toThrow()
})
