/*
 * Opens routes as if inside the host and compares the address given to the new window: the page's
 * own up to the `#`, then the route.
 */
import { expect, test, vi } from 'vitest'
import { qv } from '#host'
import { openPage } from './addresses'

const open = (address: string) =>
  vi.stubGlobal('location', { href: `https://news.example/index.html${address}` })

test.each([
  ['/pages/x', true, '/pages/x?hideTopView=1'],
  ['/pages/x?id=1', true, '/pages/x?id=1&hideTopView=1'],
  ['/pages/x?hideTopView=0', true, '/pages/x?hideTopView=0'],
  ['/pages/x?id=1', false, '/pages/x?id=1'],
])('%s opens in a window of the host', (route, hideTitleBar, opened) => {
  // With this user agent openPage takes the host's branch, not navigateTo.
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue('MediaConvergenceVelmor/6')
  const openWindow = vi.spyOn(qv, 'openWindow').mockReturnValue()
  open('?site=1#/pages/home/index')
  openPage(route, hideTitleBar)
  expect(openWindow).toHaveBeenCalledWith({
    url: `https://news.example/index.html?site=1#${opened}`,
  })
})
