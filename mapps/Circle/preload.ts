/*
 * Sends the requests of the start page early, provided that both the variant's home and the opened
 * route are `START`.
 */
import { getQueryParam } from 'kit/host/env'
import { sendEarlyRequest, startTimestamp, isStartRoute } from 'kit/http/sendEarlyRequest'
import { CARDS, LIVES, SLIDES, START } from '#startPage'
import { variant } from '#variant'

const words = (fields: Record<string, string | number>) =>
  String(new URLSearchParams(fields as never))

// The older variant begins with another page.
if (variant.home === START && isStartRoute(START)) {
  const siteId = getQueryParam('siteId')
  const posts = words({ pageNum: 1, pageSize: 10, siteId, currentTimeMillis: Date.now() })
  sendEarlyRequest('/cityapi/home/getAllContentList', undefined, posts)
  // Lives take the shared site id, as in the `lives` interceptor, not the `siteId` of the page's
  // address.
  const lives = words({ ...LIVES, siteId: import.meta.env.VITE_COMMUNITY_LIVE_SITE })
  sendEarlyRequest(
    `${import.meta.env.VITE_MEDIA_PLATFORM}/liveapi/live/getColumnLiveWithStream?${lives}`,
  )
  for (const file of [SLIDES, ...Object.values(CARDS)]) {
    sendEarlyRequest(`${file}?t=${startTimestamp}`)
  }
}
