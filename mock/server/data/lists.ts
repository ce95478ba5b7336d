import type { Edition } from '../../editions.ts'
import { contentsOf } from './archive.ts'
import { cardsOf } from './cards.ts'
import { shelfOf } from './channels.ts'
import { byTime } from './common.ts'
import { ACCOUNT_ARTICLE } from './contentTypes.ts'
import { mediaContentsOf, toRecord } from './mediaContents.ts'
import { perName } from './memory.ts'

/** An entry of a list, whatever kind of content it is. */
export interface Row {
  id: string
  contentType: number
  isTop: number
  data: { id: string; title: string; publishTime: string; [field: string]: unknown }
}

export const newestFirst = (rows: Row[]) => byTime(rows, ({ data }) => data.publishTime)

/** As an entry at the head of its channel. */
const pin = (row: Row): Row => ({ ...row, isTop: 1, data: { ...row.data, isTop: 1 } })

/** What a channel publishes itself. */
const ownOf = (site: Edition, alias: string, most?: number) =>
  contentsOf(site, alias, most).map(({ record }): Row => record)

/** How many contents of each channel the front page shows. */
const SHOWN = 60

/** Places of the front page where a card stands, and those of a topic. */
const CARD_PLACES = [6, 12, 19, 27, 34]
const TOPIC_PLACES = [9, 16, 23, 31]

/** The front page: two pinned contents, then the news of all channels, with cards among them. */
function frontOf(site: Edition, aliases: string[]) {
  const pinned = ['shizheng', 'minsheng'].map((alias) => ownOf(site, alias, 1)[0]!)
  const topics = ownOf(site, 'zhuanti', TOPIC_PLACES.length)
  const placed = new Set([...pinned, ...topics])
  const fromAccounts = mediaContentsOf(site).filter((_, at) => at % 3 === 0)
  const front = newestFirst([
    ...aliases.flatMap((alias) => ownOf(site, alias, SHOWN)),
    ...fromAccounts.map((content): Row => toRecord(content)),
  ]).filter((row) => !placed.has(row))
  topics.forEach((topic, at) => front.splice(TOPIC_PLACES[at]!, 0, topic))
  cardsOf(site).forEach((card, at) => front.splice(CARD_PLACES[at]!, 0, card))
  return [...pinned.map(pin), ...front]
}

/** The hot news, some of which come from media accounts. */
function hotOf(site: Edition) {
  const rows = ownOf(site, 'ss_xw')
  const articles = mediaContentsOf(site).filter(
    ({ contentType }) => contentType === ACCOUNT_ARTICLE,
  )
  for (const at of [6, 13, 18]) rows.splice(at, 0, toRecord(articles[at]!))
  return rows
}

/** What a channel lists, pinned contents first, then the newest; nothing for an unknown channel. */
export const rowsOf = perName((site, alias): Row[] | undefined => {
  const shelf = shelfOf(site, alias)
  if (!shelf) return
  if (shelf.gathers) return frontOf(site, shelf.gathers)
  if (alias === 'ss_xw') return hotOf(site)
  if (!shelf.theme) {
    const writing = (shelf.children ?? []).filter((child) => shelfOf(site, child)!.theme)
    return newestFirst(writing.flatMap((child) => ownOf(site, child))).slice(0, shelf.count)
  }
  const [first, ...rest] = ownOf(site, alias)
  return [shelf.kind ? first! : pin(first!), ...rest]
})
