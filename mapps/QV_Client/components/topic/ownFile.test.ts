import { expect, test } from 'vitest'
import { publishedOn } from './ownFile'

const OWN = ['https://api.own.example', undefined, '', 'https://www.own.example:8443/']
const FILE = '/json/topic/2027/01/02/a1/b2.json'

test.each([
  [FILE, `https://api.own.example${FILE}`],
  [FILE.slice(1), `https://api.own.example${FILE}`],
  [`https://api.own.example${FILE}?v=1#a`, `https://api.own.example${FILE}`],
  [`//www.own.example:8443${FILE}`, `https://www.own.example:8443${FILE}`],
])('%s is our own', (address, file) => expect(publishedOn(OWN, address)).toBe(file))

test.each([
  `https://api.own.example.evil.example${FILE}`,
  `https://evil.example/api.own.example${FILE}`,
  `//evil.example${FILE}`,
  `\\\\evil.example${FILE}`,
  `/\t/evil.example${FILE}`,
  ` https://evil.example${FILE}`,
  `https://www.own.example${FILE}`,
  `http://api.own.example${FILE}`,
  `https://api.own.example@evil.example${FILE}`,
  `https://api.own.example:443@evil.example${FILE}`,
  'https://api.own.example/uploads/a.json',
  '/json/../uploads/a.json',
  '/json/..%2Fuploads/a.json',
  'data:/json/a.json',
  'https://',
  '',
])('%j is none of ours', (address) => expect(publishedOn(OWN, address)).toBe(undefined))
