import { isInHost } from 'kit/host/env'
import { navigateTo } from 'kit/pages'
import { qv } from '#host'

/** Servers leave out where a file lies: `/root/…` stands for a web address. */
export const rootToHttps = (address?: string | null) =>
  (address ?? '').replace(/^\/root\//, 'https://')

/**
 * Opens a route in a window of its own, from where this page came: an edition may run its own copy of
 * the app. In a browser it opens on top of this page.
 */
export function openPage(route: string, hideTitleBar = true) {
  const joint = route.includes('?') ? '&' : '?'
  const hides = hideTitleBar && !/[?&]hideTopView=/.test(route)
  const url = hides ? `${route}${joint}hideTopView=1` : route
  if (isInHost()) qv.openWindow({ url: `${location.href.split('#')[0]}#${url}` })
  else navigateTo(url)
}
