import { loadScript } from '../host/loadScript'
import { cacheTimestamp } from '../http'
import { toast } from '../ui/toast'

/** Functions of the script that the media platform provides for web pages. */
interface MediaToolkit {
  init: (options: { siteInfo?: object }) => void
  /** Shows the banner that opens the host app. */
  createGuideBar: () => void
  /** Sets title, text, link and image for the share menu of WeChat. */
  wx: {
    config: () => void | Promise<void>
    setShareInfo: (card: { title: string; desc: string; link: string; imgUrl: string }) => void
  }
}

declare global {
  interface Window {
    qvMediaToolkit?: MediaToolkit
  }
}

let resolveToolkit: (toolkit: MediaToolkit) => void
/**
 * Resolves to the functions of the banner's script when the banner is shown. Stays pending if there is no
 * banner, as in the host app.
 */
export const toolkitReady = new Promise<MediaToolkit>((resolve) => {
  resolveToolkit = resolve
})

const waitForPageLoad = () =>
  new Promise<unknown>((resolve) => {
    if (document.readyState === 'complete') resolve(undefined)
    else window.addEventListener('load', resolve, { once: true })
  })

/**
 * Shows a banner that opens the host app. For use in browsers. The banner's script is loaded after the rest
 * of the page. If the script doesn't load, there is no banner.
 */
export async function showAppBanner(siteInfo?: object): Promise<void> {
  const platform = import.meta.env.VITE_MEDIA_PLATFORM
  const scriptUrl = `${platform}/js/velmor-sdk/velmor-media-toolkit.js?t=${cacheTimestamp(10)}`
  await waitForPageLoad()
  await loadScript(scriptUrl, [platform]).catch(() => {})
  const toolkit = window.qvMediaToolkit
  if (!toolkit) return
  toolkit.init({ siteInfo })
  toolkit.createGuideBar()
  resolveToolkit(toolkit)
}

/** Opens the host app by clicking the banner. Without a banner, tells the user to open the app. */
export function openInApp() {
  const banner = document.querySelector<HTMLElement>('.qv-guide-bar')
  if (banner) banner.click()
  else toast('请在客户端打开')
}
