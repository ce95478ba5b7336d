import { expect, test, vi } from 'vitest'
import { getStorage, removeStorage, setStorage } from './storage'

test.each([
  ['a text', '中文 100%', '中文 100%'],
  ['JSON text', '{"type":"video","data":1}', '{"type":"video","data":1}'],
  ['a list', [1, { a: 0 }], '{"type":"object","data":[1,{"a":0}]}'],
  ['a number', 0, '{"type":"number","data":0}'],
  [
    'a text that looks like a record',
    '{"type":"number","data":1}',
    '{"type":"string","data":"{\\"type\\":\\"number\\",\\"data\\":1}"}',
  ],
])('%s comes back as it was', (_, value, kept) => {
  expect(setStorage('key', value)).toBe(true)
  expect(localStorage.getItem('key')).toBe(kept)
  expect(getStorage('key')).toEqual(value)
})

test('a missing key and a broken record read as an empty text', () => {
  setStorage('key', 1)
  removeStorage('key')
  expect(getStorage('key')).toBe('')
  localStorage.setItem('key', '{"type":"object","data":[1,')
  expect(getStorage('key')).toBe('')
})

test('a storage that is full or closed says so and breaks nothing', () => {
  const refuse = () => {
    throw new DOMException('', 'QuotaExceededError')
  }
  vi.stubGlobal('localStorage', { getItem: refuse, setItem: refuse, removeItem: refuse })
  expect(setStorage('key', 'text')).toBe(false)
  expect(getStorage('key')).toBe('')
  expect(() => removeStorage('key')).not.toThrow()
})
