import { expect, test, vi } from 'vitest'
import { getQueryParam, getUserAgentValue } from './env'
import { runIn } from './mockHost'

test.each([
  ['currentSiteId', 'abc'],
  ['statusBarHeight', '24'],
  ['SiteId', ''],
  ['userId', ''],
])('the token %s says %j', (name, value) => {
  runIn('Mozilla/5.0 MediaConvergenceVelmor currentSiteId/abc/x statusBarHeight/24 userId/')
  expect(getUserAgentValue(name)).toBe(value)
})

test.each([
  ['?a=1+2%2B3', '1 2+3'],
  ['#/pages/x?b=0&a=%E9%97%BB;c', '闻'],
  ['?a=1#/pages/x', '1'],
  ['?ab=1&ba=1', ''],
  ['?a=&b=1', ''],
  ['?a=100%&b=1', '100%'],
])('of %s the member a is "%s"', (address, value) => {
  vi.stubGlobal('location', { href: `https://news.example/index.html${address}` })
  expect(getQueryParam('a')).toBe(value)
})
