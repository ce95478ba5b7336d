import { shallowRef } from 'vue'
import { setSiteBaseUrl } from '../api/signedRequest'
import type { SiteInfo } from '../host'
import { createHttp, cacheTimestamp } from '../http'
import { showAppBanner } from './appBanner'

/** The site that publishes this page. `{}` until `loadSiteAndShowBanner` has loaded it. */
export const siteInfo = shallowRef<Partial<SiteInfo>>({})

/**
 * Loads `siteInfo` and then shows the banner that opens the host app. For use in browsers. If `siteInfo`
 * can't be loaded, there is no banner.
 */
export async function loadSiteAndShowBanner() {
  const { get } = createHttp({ timeout: 60_000, interceptors: [setSiteBaseUrl] })
  const [site] = await get<SiteInfo>('/json/config/site.sitejson', { v: cacheTimestamp(10) })
  if (!(site instanceof Object)) return // the request failed, or the server sent an HTML page
  siteInfo.value = site
  showAppBanner(site)
}
