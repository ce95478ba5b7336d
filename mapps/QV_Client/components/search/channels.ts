import { findChannel, type Channel } from '#api/channel'
import { useAppStore } from '#stores/app'

/** Where to search; without an id and a code it is the whole site. */
export type SearchChannel = Pick<Channel, 'id' | 'alias' | 'name'>

const WHOLE_SITE: SearchChannel = { id: '', alias: '', name: '综合' }

/**
 * Returns the whole site and the channels of the home page. The list is empty if the edition has no such channels.
 * `undefined` if a request fails.
 */
export async function getSearchChannels(): Promise<SearchChannel[] | undefined> {
  const { getSiteInfo, getSiteConfig } = useAppStore()
  if (!(await getSiteInfo())) return
  const alias = getSiteConfig()?.HOME_CHANNEL.alias
  if (!alias) return []
  const home = await findChannel(alias)
  if (home === undefined) return
  return home?.list ? [WHOLE_SITE, ...home.list] : []
}
