import { shallowRef } from 'vue'
import { centre } from '../api/signedRequest'
import type { SiteInfo } from '../host'
import { createHttp, cacheTimestamp } from '../http'
import { inviteToApp } from './openInApp'

/** What the site says of itself, as far as a page in a browser knows it. */
export const siteInfo = shallowRef<Partial<SiteInfo>>({})

/** In a browser a bar leads to the app. Without what the site says of itself there is none. */
export async function inviteFromSite() {
  const { get } = createHttp({ timeout: 60_000, interceptors: [centre] })
  const [site] = await get<SiteInfo>('/json/config/site.sitejson', { v: cacheTimestamp(10) })
  if (!(site instanceof Object)) return // some servers answer with a page of their own
  siteInfo.value = site
  inviteToApp(site)
}
