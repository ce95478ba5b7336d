import type { Edition } from '../../editions.ts'
import { cardsOf } from './cards.ts'
import { contentsOfChannel } from './channelContents.ts'
import { findChannel } from './channels.ts'
import { sortNewestFirst } from './common.ts'
import { ACCOUNT_ARTICLE } from './contentTypes.ts'
import { mediaContentsOf, toListItem } from './mediaContents.ts'
import { oncePerKey } from './oncePerEdition.ts'

/** An item in the list of a channel: a content of any type, or a card. */
export interface ListItem {
  id: string
  contentType: number
  isTop: number
  data: { id: string; title: string; publishTime: string; [field: string]: unknown }
}

/** Sorts items in place, newest first, and returns them. */
export const sortByPublishTime = (items: ListItem[]) =>
  sortNewestFirst(items, ({ data }) => data.publishTime)

const pin = (item: ListItem): ListItem => ({
  ...item,
  isTop: 1,
  data: { ...item.data, isTop: 1 },
})

const ownItemsOf = (edition: Edition, alias: string, maxCount?: number) =>
  contentsOfChannel(edition, alias, maxCount).map(({ record }): ListItem => record)

/** Number of contents that the front page takes from each channel. */
const COUNT_PER_CHANNEL = 60

/** Indexes at which cards and topics are inserted into the list of the front page. */
const CARD_POSITIONS = [6, 12, 19, 27, 34]
const TOPIC_POSITIONS = [9, 16, 23, 31]

/**
 * Creates the list of the front page: two pinned contents, then the latest contents of many channels and media
 * accounts, with topics and cards in between.
 *
 * @param aliases aliases of the channels whose contents the front page shows
 */
function createFrontPage(edition: Edition, aliases: string[]) {
  const pinnedItems = ['shizheng', 'minsheng'].map((alias) => ownItemsOf(edition, alias, 1)[0]!)
  const topics = ownItemsOf(edition, 'zhuanti', TOPIC_POSITIONS.length)
  const positionedItems = new Set([...pinnedItems, ...topics])
  const mediaContents = mediaContentsOf(edition).filter((_, index) => index % 3 === 0)
  const items = sortByPublishTime([
    ...aliases.flatMap((alias) => ownItemsOf(edition, alias, COUNT_PER_CHANNEL)),
    ...mediaContents.map((content): ListItem => toListItem(content)),
  ]).filter((item) => !positionedItems.has(item))
  topics.forEach((topic, index) => items.splice(TOPIC_POSITIONS[index]!, 0, topic))
  cardsOf(edition).forEach((card, index) => items.splice(CARD_POSITIONS[index]!, 0, card))
  return [...pinnedItems.map(pin), ...items]
}

/** Creates the list of the channel for hot news: its own contents and three articles of media accounts. */
function createHotList(edition: Edition) {
  const items = ownItemsOf(edition, 'ss_xw')
  const articles = mediaContentsOf(edition).filter(
    ({ contentType }) => contentType === ACCOUNT_ARTICLE,
  )
  for (const index of [6, 13, 18]) items.splice(index, 0, toListItem(articles[index]!))
  return items
}

/**
 * Returns all items in the list of a channel, or `undefined` if there is no such channel. Channels
 * without contents of their own show those of their children, newest first.
 */
export const listItemsOf = oncePerKey((edition, alias): ListItem[] | undefined => {
  const channel = findChannel(edition, alias)
  if (!channel) return
  if (channel.sources) return createFrontPage(edition, channel.sources)
  if (alias === 'ss_xw') return createHotList(edition)
  if (!channel.subject) {
    const children = (channel.children ?? []).filter(
      (child) => findChannel(edition, child)!.subject,
    )
    const items = children.flatMap((child) => ownItemsOf(edition, child))
    return sortByPublishTime(items).slice(0, channel.count)
  }
  const [firstItem, ...otherItems] = ownItemsOf(edition, alias)
  return [channel.kind ? firstItem! : pin(firstItem!), ...otherItems]
})
