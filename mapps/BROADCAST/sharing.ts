import { shallowRef } from 'vue'
import { share, useShareCard, type ShareCard } from 'kit/app/share'
import type { SiteInfo } from 'kit/host'
import { loadScript } from 'kit/host/boot'
import { isInHost } from 'kit/host/env'
import { onPageShow, usePageRoute } from 'kit/pages'
import { getSiteFile } from '#api/published'
import { qv } from '#host'
import { toPublicUrl } from '#links'

declare global {
  interface Window {
    /** Set by the script `VITE_SHARE_TOOL`: a banner that opens the host app, and sharing in WeChat. */
    allMediaTool?: {
      createGuide(options: { siteInfoData: SiteInfo; btnName: string }): void
      weixin: { initShare(card: object, url: string): void }
    }
  }
}

/** Returns a site id from a URL's query, or `undefined` if it isn't 32 hexadecimal digits. */
export const parseSiteId = (value: unknown) =>
  typeof value === 'string' && /^[\da-f]{32}$/i.test(value) ? value : undefined

/** Site from the `siteId` of the URL. Pages opened later in this window belong to it, too. */
const linkedSite = shallowRef<SiteInfo>()

async function loadLinkedSite(siteId?: string) {
  if (!siteId || siteId === linkedSite.value?.id) return
  const [info] = await getSiteFile(siteId)
  if (info?.name) linkedSite.value = { ...info, id: siteId }
}

/** Whether there is nothing to add: the banner that opens the host app is shown, or this is the host app. */
let needsNoBanner = isInHost()

/** Sets what WeChat shares. In a browser, also shows the banner that opens the host app. */
async function updateWeChatCard(card: ShareCard, isShown: () => boolean) {
  await loadScript(import.meta.env.VITE_SHARE_TOOL).catch(() => {})
  const tool = window.allMediaTool
  if (!tool || !linkedSite.value || !isShown()) return
  if (!needsNoBanner) tool.createGuide({ siteInfoData: linkedSite.value, btnName: '立即打开' })
  needsNoBanner = true
  const { title, desc, link: url = '', imgUrl } = card
  const { id: siteId } = linkedSite.value
  tool.weixin.initShare({ title, description: desc, url, imageUrl: imgUrl, siteId }, url)
}

interface SharingOptions {
  title: () => string
  /** Whether the title is loaded. WeChat gets nothing before. */
  isReady: () => boolean
  /** `siteId` of the page's URL. */
  siteId?: string
}

/**
 * Sets what WeChat shares while the page is visible.
 *
 * @returns function that opens the host app's share sheet, with an optional image URL
 */
export function useSharing({ title, isReady, siteId }: SharingOptions) {
  const routeWith = usePageRoute()

  onPageShow(() => loadLinkedSite(siteId))
  useShareCard(() => {
    if (!linkedSite.value || !isReady()) return
    const { name, logo } = linkedSite.value
    const desc = `更多精彩内容，尽在${name}客户端`
    return { title: title(), desc, link: location.href, imgUrl: logo }
  }, updateWeChatCard)

  return (imgUrl?: string) =>
    qv.getSiteJson({
      success({ data }) {
        const link = toPublicUrl(routeWith(data && { siteId: data.id }))
        share({ title: title(), link, ...(imgUrl && { imgUrl }) })
      },
    })
}
