/*
 * Checks which values are read from the user agent and the page's URL, including missing, empty
 * and partly matching names.
 */
import { expect, test, vi } from 'vitest'
import { getQueryParam, getUserAgentValue } from './env'
import { setUserAgent } from './mockHost'

test.each([
  ['currentSiteId', 'abc'],
  ['statusBarHeight', '24'],
  ['SiteId', ''],
  ['userId', ''],
])('the value of %s in the user agent is %j', (name, value) => {
  setUserAgent('Mozilla/5.0 MediaConvergenceVelmor currentSiteId/abc/x statusBarHeight/24 userId/')
  expect(getUserAgentValue(name)).toBe(value)
})

// The lone "%" in "100%" is no valid escape, so decoding throws and the raw text is returned.
test.each([
  ['?a=1+2%2B3', '1 2+3'],
  ['#/pages/x?b=0&a=%E9%97%BB;c', '闻'],
  ['?a=1#/pages/x', '1'],
  ['?ab=1&ba=1', ''],
  ['?a=&b=1', ''],
  ['?a=100%&b=1', '100%'],
])('in %s the parameter a is "%s"', (url, value) => {
  vi.stubGlobal('location', { href: `https://news.example/index.html${url}` })
  expect(getQueryParam('a')).toBe(value)
})
