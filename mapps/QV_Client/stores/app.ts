import { defineStore } from 'pinia'
import { reactive } from 'vue'
import type { ClientState } from 'kit/client'
import { getSiteInfo, type SiteInfo } from '#api/global'
import { SITE_CONFIGS, type SiteConfig } from '#editions'

/** What the app knows of its site and its host. */
export const useAppStore = defineStore('app', () => {
  const appInfo = reactive({
    clientState: undefined as ClientState | undefined,
    siteInfo: undefined as SiteInfo | undefined,
    themeColor: '#E02717',
    siteConfig: undefined as SiteConfig | undefined,
  })

  return {
    appInfo,
    async getSiteInfo() {
      const [siteInfo] = await getSiteInfo()
      appInfo.siteInfo = siteInfo
      appInfo.siteConfig = SITE_CONFIGS.find(({ SITE_ID }) => SITE_ID === siteInfo?.id)
      return siteInfo
    },
  }
})
