/*
 * Turns a page's window requests into screen changes; closing starts from the calling page's
 * outermost frame.
 */
import { openLink } from '../links'
import { frameOf } from '../pages'
import { closeScreen, goHome, screenOf } from '../screens'
import { openPlaceholder } from '../screens/placeholder'
import type { HostMethods } from './index'

interface Service {
  title?: string
  name?: string
  servicename?: string
  /** URL of the service if it is a web page. */
  linkUrl?: string
}

/** Methods that open and close windows. */
export default {
  openWindow: ({ url }: { url: string }) => openLink(url),
  openOutWindow: ({ url }: { url: string }) => openLink(url),
  closeWindow: (_, page) => closeScreen(screenOf(frameOf(page))),
  // Where the Navigation API exists, `setUpPage` has replaced `back`, so other frames keep their
  // place.
  webViewGoBack: (_, page) => page.history.back(),
  goRoot: goHome,
  openMiniProgram({ data }: { data: Service }) {
    const { title, name, servicename, linkUrl } = data
    if (linkUrl) return openLink(linkUrl)
    // `||` skips empty names too, so `title` '' falls through to `name`.
    openPlaceholder(title || name || servicename || '小程序', JSON.stringify(data, null, 2))
  },
} satisfies HostMethods
