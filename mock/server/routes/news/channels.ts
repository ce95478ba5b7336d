import { tabsOf } from '../../data/broadcasts.ts'
import { aliasOf, channelOf, shelfOf } from '../../data/channels.ts'
import { rowsOf } from '../../data/lists.ts'
import { papersOf } from '../../data/papers.ts'
import { recommendedServices } from '../../data/services.ts'
import type { Family } from '../../server.ts'

/** How many contents the published list of a channel has: several pages. An empty one has no file. */
const PUBLISHED = 40

/** The channels, and the first contents of each, that the media centre publishes as files. */
export default {
  'GET /json/channel/read_news_paper.channeljson': ({ site }) =>
    site!.host === 'iskard'
      ? {
          id: 'read_news_paper',
          alias: 'read_news_paper',
          name: '读报',
          list: papersOf(site!).map(({ code, name, thumb }) => ({
            id: code,
            alias: code,
            name,
            thumb,
            list: [],
          })),
        }
      : undefined,
  'GET /json/channel/dunmere_xinwenlianbo.channeljson': ({ site }) => ({
    id: 'dunmere_xinwenlianbo',
    alias: 'dunmere_xinwenlianbo',
    name: '联播',
    list: tabsOf(site!),
  }),
  'GET /json/channel/:alias.channeljson': ({ site, params }) => channelOf(site!, params.alias!),

  /** The host app's own page of a channel knows it by its alias or its id. */
  'GET /app/channel/:channel': ({ site, params }) =>
    channelOf(site!, aliasOf(site!, params.channel) ?? params.channel!),

  'GET /json/channel/ss_fw/list.json': () => ({ list: recommendedServices }),
  'GET /json/channel/:alias/list.json'({ site, params }) {
    const list = rowsOf(site!, params.alias!)
    const { published = PUBLISHED } = shelfOf(site!, params.alias!) ?? {}
    return list?.length ? { list: list.slice(0, published), total: list.length } : undefined
  },
} satisfies Family
