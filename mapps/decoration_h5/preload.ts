import { getQueryParam } from 'kit/host/env'
import { sendEarlyRequest, isStartRoute } from 'kit/http/sendEarlyRequest'
import type { PageAssembly } from '#assembly'
import { variant } from '#variant'

/** Blocks on the first screen. */
const SEEN = 3

const now = `_t=${Date.now()}`
const code = getQueryParam('code')

// The page, and the news whose pictures head it. Some variants have their site on another server.
if (code && isStartRoute('/pages/index/index') && !variant.siteHost) {
  sendEarlyRequest(`/json/config/site.sitejson?${now}`)
  const address = `/json/page-composer/${encodeURIComponent(code)}/assembly_content.json?${now}`
  sendEarlyRequest<PageAssembly>(address, ({ data }) => {
    const written = data?.content
    const { componentList } = typeof written === 'string' ? JSON.parse(written) : written
    for (const { type, contentExtractType, sourceInfo } of componentList.slice(0, SEEN)) {
      const alias = type === 2 && contentExtractType === 1 && sourceInfo?.alias
      if (alias) sendEarlyRequest(`/json/carousel/${encodeURIComponent(alias)}.carouseljson?${now}`)
    }
  })
}
