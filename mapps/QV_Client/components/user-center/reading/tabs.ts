import { computed } from 'vue'
import { editionOf } from 'kit/host/editions'
import { onPageShow } from 'kit/pages'
import { useAppStore } from '#stores/app'
import { PVTR } from '#stores/editionChecks'

/** What newsrooms publish, and what media accounts do, which some editions leave out. */
export function useSourceTabs() {
  const { appInfo, getSiteInfo } = useAppStore()
  onPageShow(getSiteInfo)
  return computed(() => {
    const site = appInfo.siteInfo
    const hasAccounts = site && !PVTR.includes(editionOf(site.id)!)
    return [{ name: '资讯' }, ...(hasAccounts ? [{ name: '自媒体' }] : [])]
  })
}
