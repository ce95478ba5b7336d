import { createCipheriv, createHash } from 'node:crypto'
import { expect, test } from 'vitest'
import { aesDecrypt, aesEncrypt } from './aes'
import { digest, md5 } from './md5'

const nodeMd5 = (text: string) => createHash('md5').update(text, 'utf8').digest('hex')

test.each(['', 'velmor', '融媒体 🎧', 'é'.repeat(1000)])('digests %j as others do', (text) => {
  expect(md5(text)).toBe(nodeMd5(text))
})

test.each([
  [16, 'k7Pq2mX9vB4nT6wZ'],
  [24, 'k7Pq2mX9vB4nT6wZ01234567'],
])('enciphers with a key of %i bytes as others do', (size, key) => {
  const iv = 'h3Rf8sJ1yL5cD0gQ'
  for (const text of ['', 'exactly 16 bytes', '{"token":"令牌"}', '长'.repeat(50_000)]) {
    const cipher = createCipheriv(`aes-${size * 8}-cbc`, key, iv)
    const sealed = cipher.update(text, 'utf8', 'base64') + cipher.final('base64')
    expect(aesEncrypt(text, key, iv)).toBe(sealed)
    expect(aesDecrypt(sealed, key, iv)).toBe(text)
  }
})

test.each([
  ['numbers as texts', [9, '10', 1], '1109'],
  ['lists with commas', [['b', 'a'], 'c', []], 'b,ac'],
  ['truth in words', [true, 'a', false], 'afalsetrue'],
  ['by code unit', ['中', 'é', 'z', 'Z', '~'], 'Zz~é中'],
  ['without absent values', ['z', undefined, null, 'a'], 'az'],
])('the digest of values sorts and joins %s', (_, values, joined) => {
  expect(digest(values)).toBe(nodeMd5(joined))
})
