import type { Channel } from '#api/channel'
import { useAppStore } from '#stores/app'
import { useChannelStore } from '#stores/channel'

/** Where to search; without an id and a code it is the whole site. */
export type SearchChannel = Pick<Channel, 'id' | 'alias' | 'name'>

const WHOLE_SITE: SearchChannel = { id: '', alias: '', name: '综合' }

/** The whole site and the channels of the home page; none where an edition has no home channels. */
export async function getSearchChannels(): Promise<SearchChannel[]> {
  const { getSiteInfo, getSiteConfig } = useAppStore()
  await getSiteInfo()
  const alias = getSiteConfig()?.HOME_CHANNEL.alias
  const [home] = alias ? await useChannelStore().getChannelListByAlias(alias) : []
  return home?.list ? [WHOLE_SITE, ...home.list] : []
}
