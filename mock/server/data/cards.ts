import type { Edition } from '../../editions.ts'
import { contentsOfChannel } from './channelContents.ts'
import { channelIdOf } from './channels.ts'
import { hashId, imageUrl, minutesAgo } from './common.ts'
import { STYLE_CARD } from './contentTypes.ts'
import { recommendedAccounts } from './mediaAccounts.ts'

/** A card on the front page. It shows a few items, and opens a page with more of them. */
interface Card {
  title: string
  cardType: number
  showType?: string
  /** Image to show instead of a text label. */
  logo?: string
  /** Aliases of the channels whose contents the card shows. A card without channels shows media accounts. */
  channels?: string[]
  /** Number of items that the card shows on the front page. */
  count?: number
}

const CARDS: Card[] = [
  {
    title: '{place}&ldquo;快讯&rdquo;榜',
    cardType: 1,
    channels: ['pingan', 'minsheng', 'shizheng'],
    count: 8,
  },
  {
    title: '精彩视频',
    cardType: 2,
    channels: ['shipin'],
    logo: imageUrl('icon/camera', 2, 60, 60),
  },
  { title: '小视频', cardType: 3, channels: ['xiaoshipin'] },
  { title: '推荐关注', cardType: 4 },
  { title: '<em>热门</em>专题', cardType: 5, showType: '2', channels: ['zhuanti'] },
]

/** Maximum number of contents on the page that a card opens. */
const MAX_CONTENT_COUNT = 60

/**
 * Returns the contents of a card: the latest one of each channel, then the second-latest one of each channel,
 * and so on.
 */
function mixContents(edition: Edition, channels: string[]) {
  const lists = channels.map((alias) => contentsOfChannel(edition, alias, MAX_CONTENT_COUNT))
  return Array.from({ length: MAX_CONTENT_COUNT }, (_, index) =>
    lists.flatMap((contents) => contents[index]?.record ?? []),
  )
    .flat()
    .slice(0, MAX_CONTENT_COUNT)
}

const accountItemsOf = (edition: Edition) =>
  recommendedAccounts(edition).map(
    ({ id, logo, name, personnalSign: description, isVipAuthentication }) => ({
      id,
      data: {
        id,
        logo,
        name,
        description,
        isVipAuthentication,
        isSubScribe: 0,
      },
    }),
  )

const itemsOf = (edition: Edition, { channels }: Card) =>
  channels ? mixContents(edition, channels) : accountItemsOf(edition)

const cardIdOf = (edition: Edition, index: number) => hashId(`${edition.siteId}/card/${index}`)

/** Returns the cards of the front page. */
export const cardsOf = (edition: Edition) =>
  CARDS.map((card, index) => {
    const { title, cardType, showType = '1', logo = '', count = 6 } = card
    const id = cardIdOf(edition, index)
    return {
      id,
      contentId: id,
      siteId: edition.siteId,
      contentType: STYLE_CARD,
      isTop: 0,
      data: {
        id,
        cardType,
        showType,
        contentType: STYLE_CARD,
        mListpattern: 0,
        title: title.replace('{place}', edition.region),
        channelId: channelIdOf(edition, 'toutiao'),
        logo,
        publishTime: minutesAgo(index * 60),
        list: itemsOf(edition, card).slice(0, count),
      },
    }
  })

/** Returns all items of a card, or `undefined` if there is no such card. */
export function contentsOfCard(edition: Edition, id: unknown) {
  const card = CARDS.find((_, index) => cardIdOf(edition, index) === id)
  return card && itemsOf(edition, card)
}
