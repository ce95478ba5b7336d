import { watchEffect } from 'vue'
import { useRoute, useRouter } from 'vue-router'
import { loadScript } from 'kit/boot'
import { isInHost } from 'kit/env'
import type { SiteInfo } from 'kit/host'
import { usePage } from 'kit/pages'
import { getSiteFile } from '#api/published'
import { qv } from '#host'

interface ShareInfo {
  title: string
  desc?: string
  imageUrl?: string
}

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
let siteInfo: SiteInfo | undefined

async function findSite(siteId?: string) {
  if (siteId && siteId !== siteInfo?.id) {
    const [site] = await getSiteFile(siteId)
    if (site?.name) siteInfo = { ...site, id: siteId }
  }
  return siteInfo
}

/** Whether people see the way into the app. In the app they need none. */
let hasGuide = isInHost()

/** Sets what WeChat shares; outside the host, people are shown the way into the app as well. */
async function setShareInfo(site: SiteInfo, { title, desc, imageUrl }: ShareInfo) {
  const url = location.href
  await loadScript(import.meta.env.VITE_SHARE_TOOL).catch(() => {})
  const tool = window.allMediaTool
  if (!tool) return
  if (!hasGuide) tool.createGuide({ siteInfoData: site, btnName: '立即打开' })
  hasGuide = true
  tool.weixin.initShare({ title, description: desc, url, imageUrl, siteId: site.id }, url)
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
  const { shown } = usePage()
  const route = useRoute()
  const router = useRouter()

  watchEffect(async () => {
    if (!shown.value || !ready()) return
    const name = title()
    const site = await findSite(siteId)
    if (!site || !shown.value) return
    const desc = `更多精彩内容，尽在${site.name}客户端`
    setShareInfo(site, { title: name, desc, imageUrl: site.logo })
  })

  return (imgUrl?: string) =>
    qv.getSiteJson({
      success({ data }) {
        const { href } = router.resolve({ query: { ...route.query, siteId: data.id } })
        const link = new URL(href, location.href).href
        qv.showShareMenu({ title: title(), link, ...(imgUrl && { imgUrl }) })
      },
    })
}
