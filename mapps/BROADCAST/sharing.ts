import { shallowRef } from 'vue'
import { loadScript } from 'kit/boot'
import { isInHost } from 'kit/env'
import type { SiteInfo } from 'kit/host'
import { onPageShow, usePageRoute } from 'kit/pages'
import { share, useShareCard, type ShareCard } from 'kit/share'
import { getSiteFile } from '#api/published'
import { qv } from '#host'
import { publishedPage } from '#links'

declare global {
  interface Window {
    /** The guide into the app and the sharing in WeChat, by a script of its own. */
    allMediaTool?: {
      createGuide(options: { siteInfoData: SiteInfo; btnName: string }): void
      weixin: { initShare(card: object, url: string): void }
    }
  }
}

/** Sites are known by 32 hexadecimal digits; whatever else a link carries is no site. */
export const siteIdOf = (value: unknown) =>
  typeof value === 'string' && /^[\da-f]{32}$/i.test(value) ? value : undefined

/** The site that a link into this window named; pages opened from there belong to it, too. */
const site = shallowRef<SiteInfo>()

async function findSite(siteId?: string) {
  if (!siteId || siteId === site.value?.id) return
  const [found] = await getSiteFile(siteId)
  if (found?.name) site.value = { ...found, id: siteId }
}

/** Whether people see the way into the app. In the app they need none. */
let hasGuide = isInHost()

/** Tells WeChat what to share; outside the host, people are shown the way into the app as well. */
async function tellShareTool(card: ShareCard, isShown: () => boolean) {
  await loadScript(import.meta.env.VITE_SHARE_TOOL).catch(() => {})
  const tool = window.allMediaTool
  if (!tool || !site.value || !isShown()) return
  if (!hasGuide) tool.createGuide({ siteInfoData: site.value, btnName: '立即打开' })
  hasGuide = true
  const { title, desc, link: url = '', imgUrl } = card
  const { id: siteId } = site.value
  tool.weixin.initShare({ title, description: desc, url, imageUrl: imgUrl, siteId }, url)
}

interface Shared {
  title: () => string
  /** Whether the title is final, so that it may go out. */
  ready: () => boolean
  /** Site that the page's own link names. */
  siteId?: string
}

/**
 * Prepares sharing in WeChat whenever the page is on show. Gives what has the host show its share
 * sheet.
 */
export function useSharing({ title, ready, siteId }: Shared) {
  const routeWith = usePageRoute()

  onPageShow(() => findSite(siteId))
  useShareCard(() => {
    if (!site.value || !ready()) return
    const { name, logo } = site.value
    const desc = `更多精彩内容，尽在${name}客户端`
    return { title: title(), desc, link: location.href, imgUrl: logo }
  }, tellShareTool)

  return (imgUrl?: string) =>
    qv.getSiteJson({
      success({ data }) {
        const link = publishedPage(routeWith(data && { siteId: data.id }))
        share({ title: title(), link, ...(imgUrl && { imgUrl }) })
      },
    })
}
