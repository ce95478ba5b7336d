import { reactive } from 'vue'
import { themeColorOf, editionOf } from 'kit/host/editions'
import { isInHost } from 'kit/host/env'
import type { ClientState } from 'kit/signing'
import { once } from 'kit/utils/once'
import { getAppTemplate, getSiteInfo, type SiteInfo } from '#api/global'
import { SITE_CONFIGS, type SiteConfig } from '#editions'
import { defineStore } from '#stores/defineStore'

/** What the app knows of its site and its host. */
export const useAppStore = defineStore('app', () => {
  const appInfo = reactive({
    clientState: undefined as ClientState | undefined,
    siteInfo: undefined as SiteInfo | undefined,
    /** How the host app itself is laid out. */
    appConfig: '' as Record<string, unknown> | '',
    themeColor: '#E02717',
    siteConfig: undefined as SiteConfig | undefined,
  })

  const loadSite = once(async () => {
    const [site, error] = await getSiteInfo()
    if (!site?.id) throw error
    appInfo.siteInfo = site
    appInfo.siteConfig = SITE_CONFIGS[editionOf(site.id)!]
    const color =
      appInfo.siteConfig?.THEME_COLOR ?? (isInHost() ? undefined : themeColorOf(site.id))
    appInfo.themeColor = color ?? appInfo.themeColor
    return site
  })

  return {
    appInfo,
    /** Loads once, with the edition's settings; nothing when that fails, and the next call tries again. */
    getSiteInfo: () => loadSite().catch(() => undefined),
    async getAppConfig() {
      const [template] = await getAppTemplate()
      if (template) appInfo.appConfig = template
    },
    setSiteConfig: (config: SiteConfig) => {
      appInfo.siteConfig = config
    },
    getSiteConfig: () => appInfo.siteConfig,
  }
})
