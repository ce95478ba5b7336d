import { expect, test, vi } from 'vitest'
import { qv } from '#host'
import { getQueryParam, openPage } from './addresses'

const open = (address: string) =>
  vi.stubGlobal('location', { href: `https://news.example/index.html${address}` })

test.each([
  ['?a=1+2%2B3', '1 2+3'],
  ['#/pages/x?b=0&a=%E9%97%BB;c', '闻'],
  ['?a=1#/pages/x', '1'],
  ['?ab=1&ba=1', ''],
  ['?a=&b=1', ''],
  ['?a=100%&b=1', '100%'],
])('of %s the member a is "%s"', (address, value) => {
  open(address)
  expect(getQueryParam('a')).toBe(value)
})

test.each([
  ['/pages/x', true, '/pages/x?hideTopView=1'],
  ['/pages/x?id=1', true, '/pages/x?id=1&hideTopView=1'],
  ['/pages/x?hideTopView=0', true, '/pages/x?hideTopView=0'],
  ['/pages/x?id=1', false, '/pages/x?id=1'],
])('%s opens in a window of the host', (route, hideTitleBar, opened) => {
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue('MediaConvergenceVelmor/6')
  const openWindow = vi.spyOn(qv, 'openWindow').mockReturnValue()
  open('?site=1#/pages/home/index')
  openPage(route, hideTitleBar)
  expect(openWindow).toHaveBeenCalledWith({
    url: `https://news.example/index.html?site=1#${opened}`,
  })
})
