import { shallowRef } from 'vue'
import { promisify, withHostTimeout, retryIfSilent, type SiteInfo } from 'kit/host'
import { isInHost } from 'kit/host/env'
import { createHttp } from 'kit/http'
import { once } from 'kit/utils/once'
import { qv } from '#host'
import { variant } from '#variant'

/** What the site says of itself; empty until it is known. */
export const siteInfo = shallowRef<Partial<SiteInfo>>({})

const askPhone = async () => {
  const tell = () => promisify<{ data: SiteInfo }>((success) => qv.getSiteJson({ success }))
  return (await withHostTimeout(retryIfSilent(tell))).data
}

async function askServer() {
  const { get } = createHttp({ timeout: 30_000, interceptors: [] })
  const base = variant.siteHost
  const [site, error] = await get<SiteInfo>(
    '/json/config/site.sitejson',
    { _t: Date.now() },
    { baseUrl: base },
  )
  if (error) throw error
  return site
}

/** The site, asked for once for all who need it. Rejects when it can't be had; the next one tries again. */
export const getSiteInfo = once(async () => {
  const site = await (isInHost() && !variant.siteHost ? askPhone() : askServer())
  if (!(site instanceof Object)) throw new Error('站点信息返回为空') // some servers answer with a page
  return (siteInfo.value = site)
})

/** Where the site's servers are; empty for the page's own address. Waits only if the phone has to tell. */
export async function siteHost() {
  if (variant.siteHost || !isInHost()) return variant.siteHost
  return (await getSiteInfo()).domain
}
