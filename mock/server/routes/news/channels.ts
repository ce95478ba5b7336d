import { programmeTabs } from '../../data/broadcasts.ts'
import { listItemsOf } from '../../data/channelLists.ts'
import { findChannel, findChannelAlias, publishedChannel } from '../../data/channels.ts'
import { newspapersOf } from '../../data/newspapers.ts'
import { recommendedServices } from '../../data/services.ts'
import type { MockRequest, Routes } from '../../server.ts'

/** Maximum number of contents in the published list of a channel, unless the channel has a `publishedCount`. */
const DEFAULT_PUBLISHED_COUNT = 40

/** Returns the channel that lists the newspapers. Only the edition `iskard` has it. */
function getNewspaperChannel({ edition }: MockRequest) {
  if (edition!.subdomain !== 'iskard') return
  return {
    id: 'read_news_paper',
    alias: 'read_news_paper',
    name: '读报',
    list: newspapersOf(edition!).map(({ code, name, thumb }) => ({
      id: code,
      alias: code,
      name,
      thumb,
      list: [],
    })),
  }
}

/**
 * Published files of channels: `<alias>.channeljson` describes a channel, `<alias>/list.json` contains its
 * first contents. A channel without contents has no `list.json`.
 */
export default {
  'GET /json/channel/read_news_paper.channeljson': getNewspaperChannel,
  'GET /json/channel/dunmere_xinwenlianbo.channeljson': ({ edition }) => ({
    id: 'dunmere_xinwenlianbo',
    alias: 'dunmere_xinwenlianbo',
    name: '联播',
    list: programmeTabs(edition!),
  }),
  'GET /json/channel/:alias.channeljson': ({ edition, params }) =>
    publishedChannel(edition!, params.alias!),

  /** Returns a channel for the mock host's own page. `:channel` is the alias or the id of the channel. */
  'GET /app/channel/:channel': ({ edition, params }) =>
    publishedChannel(edition!, findChannelAlias(edition!, params.channel) ?? params.channel!),

  'GET /json/channel/ss_fw/list.json': () => ({ list: recommendedServices }),
  'GET /json/channel/:alias/list.json'({ edition, params }) {
    const items = listItemsOf(edition!, params.alias!)
    const { publishedCount = DEFAULT_PUBLISHED_COUNT } = findChannel(edition!, params.alias!) ?? {}
    return items?.length ? { list: items.slice(0, publishedCount), total: items.length } : undefined
  },
} satisfies Routes
