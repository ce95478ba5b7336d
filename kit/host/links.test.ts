/*
 * Checks, with tables of inputs and expected results, how mini-app URLs for the host are built,
 * how they turn into paths for browsers, and which URLs count as web URLs.
 */
import { expect, test } from 'vitest'
import { isWebUrl, miniAppUrl, publishedUrl } from './links'

// Without a route, the window options are dropped. `{}` as the last argument replaces the default
// options, so with an empty query not even a separator is left.
test.each([
  [miniAppUrl('GLJF'), 'GLJF'],
  [miniAppUrl('Circle', '/pages/a?id=7'), 'Circle#/pages/a?id=7&hideTopView=1&showstatusbar=0'],
  [
    miniAppUrl('QV_Client', '/pages/a', { id: '1&b=2', type: 'circle' }, { hideTopView: 1 }),
    'QV_Client#/pages/a?id=1%26b%3D2&type=circle&hideTopView=1',
  ],
  [miniAppUrl('QV_Client', '/pages/a', { id: 5 }, {}), 'QV_Client#/pages/a?id=5'],
  [miniAppUrl('QV_Client', '/pages/a', {}, {}), 'QV_Client#/pages/a'],
  [
    miniAppUrl('Circle/index.html', '/', {}, { qvPreload: 1, hgWebShareTitle: '澄屿圈' }),
    'Circle/index.html#/?qvPreload=1&hgWebShareTitle=澄屿圈',
  ],
])('%s', (url, expected) => {
  expect(url).toBe(`MediaConvergenceVelmor-${expected}`)
})

test.each([
  ['MediaConvergenceVelmor-GLJF', '../GLJF/index.html'],
  ['MediaConvergenceVelmor-Circle#/a?b=1', '../circle/index.html#/a?b=1'],
  ['MediaConvergenceVelmor-Dizuzavurere/index.html/#/a', '../Dizuzavurere/index.html#/a'],
  ['/statics/a.html', '/statics/a.html'],
])('in a browser, the URL %s becomes %s', (hostUrl, url) => {
  expect(publishedUrl(hostUrl)).toBe(url)
})

// A relative path counts as a web URL because it is resolved against the address of the page.
test.each([
  ['https://medran.velmor.example/a', true],
  ['HTTP://medran.velmor.example', true],
  ['javascript:open("https://medran.velmor.example")', false],
  ['/statics/a.html', true],
  ['innerModule:39?mediaId=1', false],
])('%s is a web URL: %s', (url, expected) => {
  expect(isWebUrl(url)).toBe(expected)
})
