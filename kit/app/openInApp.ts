import { loadScript } from '../host/boot'
import { cacheTimestamp } from '../http'
import { toast } from '../ui/toast'

/** What the script of the guide bar offers. */
interface MediaToolkit {
  init: (options: { siteInfo?: object }) => void
  /** Invites the reader to open the host app. */
  createGuideBar: () => void
  /** What WeChat's own menu shares. */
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

let tellToolkit: (toolkit: MediaToolkit) => void
/** Settles when the guide bar stands; where there is none, never. */
export const toolkitReady = new Promise<MediaToolkit>((ready) => {
  tellToolkit = ready
})

const pageLoaded = () =>
  new Promise<unknown>((loaded) => {
    if (document.readyState === 'complete') loaded(undefined)
    else window.addEventListener('load', loaded, { once: true })
  })

/**
 * Invites readers outside the host to its app, by a bar on every page. The script waits until the
 * page has loaded, which does as well without the bar.
 */
export async function inviteToApp(siteInfo?: object): Promise<void> {
  const platform = import.meta.env.VITE_MEDIA_PLATFORM
  const script = `${platform}/js/velmor-sdk/velmor-media-toolkit.js?t=${cacheTimestamp(10)}`
  await pageLoaded()
  await loadScript(script, [platform]).catch(() => {})
  const toolkit = window.qvMediaToolkit
  if (!toolkit) return
  toolkit.init({ siteInfo })
  toolkit.createGuideBar()
  tellToolkit(toolkit)
}

/** Taps the bar, for the reader who wants what only the app can do. */
export function openInApp() {
  const bar = document.querySelector<HTMLElement>('.qv-guide-bar')
  if (bar) bar.click()
  else toast('请在客户端打开')
}
