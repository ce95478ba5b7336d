import { createCipheriv, createHash } from 'node:crypto'
import { expect, test } from 'vitest'
import { aesDecrypt, aesEncrypt } from './aes'
import { hashValues, md5 } from './md5'

const nodeMd5 = (text: string) => createHash('md5').update(text, 'utf8').digest('hex')

test.each(['', 'velmor', '融媒体 🎧', 'é'.repeat(1000)])('`md5` hashes %j like Node.js', (text) => {
  expect(md5(text)).toBe(nodeMd5(text))
})

test.each([
  [16, 'k7Pq2mX9vB4nT6wZ'],
  [24, 'k7Pq2mX9vB4nT6wZ01234567'],
])('encrypts and decrypts with a key of %i bytes like Node.js', (size, key) => {
  const iv = 'h3Rf8sJ1yL5cD0gQ'
  for (const text of ['', 'exactly 16 bytes', '{"token":"令牌"}', '长'.repeat(50_000)]) {
    const cipher = createCipheriv(`aes-${size * 8}-cbc`, key, iv)
    const encrypted = cipher.update(text, 'utf8', 'base64') + cipher.final('base64')
    expect(aesEncrypt(text, key, iv)).toBe(encrypted)
    expect(aesDecrypt(encrypted, key, iv)).toBe(text)
  }
})

test.each([
  ['numbers as strings', [9, '10', 1], '1109'],
  ['lists with commas', [['b', 'a'], 'c', []], 'b,ac'],
  ['booleans as words', [true, 'a', false], 'afalsetrue'],
  ['by code unit', ['中', 'é', 'z', 'Z', '~'], 'Zz~é中'],
  ['without null and undefined', ['z', undefined, null, 'a'], 'az'],
])('`hashValues` sorts and joins values: %s', (_, values, joined) => {
  expect(hashValues(values)).toBe(nodeMd5(joined))
})
