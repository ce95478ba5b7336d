import { openAddress } from '../addresses'
import { frameOf } from '../pages'
import { close, goHome, screenOf } from '../screens'
import { openNative } from '../screens/native'
import type { Methods } from './index'

interface Service {
  title?: string
  name?: string
  servicename?: string
  /** Where it lies on the web, if it does. */
  linkUrl?: string
}

/** Windows over the page, and back. */
export default {
  openWindow: ({ url }: { url: string }) => openAddress(url),
  openOutWindow: ({ url }: { url: string }) => openAddress(url),
  closeWindow: (_, page) => close(screenOf(frameOf(page))),
  webViewGoBack: (_, page) => page.history.back(),
  goRoot: goHome,
  openMiniProgram({ data }: { data: Service }) {
    const { title, name, servicename, linkUrl } = data
    if (linkUrl) return openAddress(linkUrl)
    openNative(title || name || servicename || '小程序', JSON.stringify(data, null, 2))
  },
} satisfies Methods
