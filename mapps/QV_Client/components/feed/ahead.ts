import { withPrefetch } from 'kit/http/withPrefetch'
import { useAppStore } from '#stores/app'
import { useChannelStore } from '#stores/channel'
import { useNewsStore } from '#stores/news'

/** The published first page of a channel, by its alias as the two others. */
export const firstPage = withPrefetch((alias: string) =>
  useNewsStore().getNewsList(1, 10, alias, ''),
)
export const carousel = withPrefetch((alias: string) => useNewsStore().getCarouselList(alias))
export const channelGroup = withPrefetch((alias: string) =>
  useChannelStore().getChannelListByAlias(alias),
)

/** Asks for all that a home page begins with. */
export async function askForHome() {
  const { appInfo, getSiteInfo } = useAppStore()
  const site = await getSiteInfo()
  const channel = site?.topNewsInfo?.defaultChannel?.defaultCode
  if (channel) {
    firstPage.prefetch(channel)
    carousel.prefetch(channel)
  }
  const group = appInfo.siteConfig?.HOME_CHANNEL.alias
  if (group) channelGroup.prefetch(group)
}
