import { shallowRef } from 'vue'
import { share, useShareCard, type ShareCard } from 'kit/app/share'
import type { SiteInfo } from 'kit/host'
import { loadScript } from 'kit/host/loadScript'
import { isInHost } from 'kit/host/env'
import { onPageShow, useRouteBuilder } from 'kit/pages'
import { getSiteFile } from '#api/published'
import { qv } from '#host'
import { toPublicUrl } from '#links'

declare global {
  interface Window {
    /** Defined by the script `VITE_SHARE_TOOL`. */
    allMediaTool?: {
      /** Adds a banner that opens the host app. */
      createGuide(options: { siteInfoData: SiteInfo; btnName: string }): void
      /** Sets what the menu of WeChat shares. */
      weixin: { initShare(card: object, url: string): void }
    }
  }
}

/** Returns a valid site id, or else `undefined`. Ids in URLs need a check, as they become part of a path. */
export const parseSiteId = (siteId: string) => (/^[\da-f]{32}$/i.test(siteId) ? siteId : undefined)

/** Site whose id is in the URL of a shared page. Also used for the pages that the user opens from there. */
const linkedSite = shallowRef<SiteInfo>()

async function loadLinkedSite(siteId?: string) {
  if (!siteId || siteId === linkedSite.value?.id) return
  const [info] = await getSiteFile(siteId)
  if (info?.name) linkedSite.value = { ...info, id: siteId }
}

/** Whether to add the banner that opens the host app: only in browsers, and only once. */
let needsBanner = !isInHost()

/** Sets what the menu of WeChat shares, and adds the banner that opens the host app. */
async function setShareCard(card: ShareCard, isCurrent: () => boolean) {
  await loadScript(import.meta.env.VITE_SHARE_TOOL).catch(() => {})
  const tool = window.allMediaTool
  const site = linkedSite.value
  if (!tool || !site || !isCurrent()) return
  if (needsBanner) tool.createGuide({ siteInfoData: site, btnName: '立即打开' })
  needsBanner = false
  const { title, desc, link: url = '', imgUrl } = card
  const { id: siteId } = site
  tool.weixin.initShare({ title, description: desc, url, imageUrl: imgUrl, siteId }, url)
}

interface SharingOptions {
  title: () => string
  /** Whether the title is loaded. Until then, the menu of WeChat isn't set. */
  isReady: () => boolean
  /** Site id in the page's URL. */
  siteId?: string
}

/**
 * Sets what the menu of WeChat shares while the page is visible.
 *
 * @returns function that opens the share menu of the host app. It takes the URL of an image to share.
 */
export function useSharing({ title, isReady, siteId }: SharingOptions) {
  const buildPageRoute = useRouteBuilder()

  onPageShow(() => loadLinkedSite(siteId))
  useShareCard(() => {
    if (!linkedSite.value || !isReady()) return
    const { name, logo } = linkedSite.value
    const desc = `更多精彩内容，尽在${name}客户端`
    return { title: title(), desc, link: location.href, imgUrl: logo }
  }, setShareCard)

  return (imgUrl?: string) =>
    qv.getSiteJson({
      success({ data }) {
        const link = toPublicUrl(buildPageRoute(data && { siteId: data.id }))
        share({ title: title(), link, ...(imgUrl && { imgUrl }) })
      },
    })
}
