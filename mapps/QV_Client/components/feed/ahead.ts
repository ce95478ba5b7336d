import { useAppStore } from '#stores/app'
import { useChannelStore } from '#stores/channel'
import { useNewsStore } from '#stores/news'

/** A request that may set out before the page that needs it is there: who asks first gets its answer. */
function early<Answer>(ask: (alias: string) => Promise<Answer>) {
  const sent = new Map<string, Promise<Answer>>()
  return {
    send: (alias: string) => void sent.set(alias, ask(alias)),
    take(alias: string) {
      const answer = sent.get(alias) ?? ask(alias)
      sent.delete(alias)
      return answer
    },
  }
}

/** The published first page of a channel, by its alias as the two others. */
export const firstPage = early((alias) => useNewsStore().getNewsList(1, 10, alias, ''))
export const carousel = early((alias) => useNewsStore().getCarouselList(alias))
export const channelGroup = early((alias) => useChannelStore().getChannelListByAlias(alias))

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
