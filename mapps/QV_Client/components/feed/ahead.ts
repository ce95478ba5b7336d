import { ahead } from 'kit/http/prefetch'
import { useAppStore } from '#stores/app'
import { useChannelStore } from '#stores/channel'
import { useNewsStore } from '#stores/news'

/** The published first page of a channel, by its alias as the two others. */
export const firstPage = ahead((alias: string) => useNewsStore().getNewsList(1, 10, alias, ''))
export const carousel = ahead((alias: string) => useNewsStore().getCarouselList(alias))
export const channelGroup = ahead((alias: string) => useChannelStore().getChannelListByAlias(alias))

/** Asks for all that a home page begins with. */
export async function askForHome() {
  const { appInfo, getSiteInfo } = useAppStore()
  const site = await getSiteInfo()
  const channel = site?.topNewsInfo?.defaultChannel?.defaultCode
  if (channel) {
    firstPage.send(channel)
    carousel.send(channel)
  }
  const group = appInfo.siteConfig?.HOME_CHANNEL.alias
  if (group) channelGroup.send(group)
}
