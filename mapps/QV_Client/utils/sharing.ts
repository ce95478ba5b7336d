import { share, setWeChatShareCard, type ShareCard } from 'kit/app/share'
import { isInHost } from 'kit/host/env'
import { parseRoute, stringifyQuery } from 'kit/pages/route'
import type { ArticleDetail } from '#api/news'
import { useAppStore } from '#stores/app'

const APP = '/h5/QV_Client/index.html#'

/** Address of a route among the site's own web pages. There is none as long as nobody knows the site. */
export async function publishedRoute(route: string) {
  const site = await useAppStore().getSiteInfo()
  return site?.domain && `${site.domain}${APP}${route}`
}

/** Passes on the page of a content, from the host by its address on the site's own web pages. */
export async function shareContent({ title, description, mCoverImg_s }: ArticleDetail) {
  const card = { title, desc: description ?? '', imgUrl: mCoverImg_s ?? '' }
  if (!isInHost()) return share({ ...card, link: location.href })
  share({ ...card, link: await publishedRoute(location.hash.slice(1)) })
}

/** Address of the page on top among the site's own web pages, with more in its query. */
export async function buildPlayerShareLink(extra: Record<string, string | undefined> = {}) {
  const { path, query } = parseRoute(location.hash.slice(1))
  const given = Object.entries(extra).filter(([, value]) => value != null)
  const all = { ...query, ...Object.fromEntries(given), hideTopView: '1' }
  return publishedRoute(`${path}?${stringifyQuery(all)}`)
}

/** Opens the host's share sheet; in a browser it sets what WeChat's own menu shares. */
export function shareMenu(card: ShareCard) {
  if (isInHost()) share(card)
  else setWeChatShareCard(card, () => true).catch(() => {}) // the page does as well without
}
