import type { Edition } from '../../editions.ts'
import { contentsOf } from './archive.ts'
import { channelIdOf } from './channels.ts'
import { idOf, minutesAgo, picture } from './common.ts'
import { STYLE_CARD } from './contentTypes.ts'
import { recommendedOf } from './mediaAccounts.ts'

interface Card {
  title: string
  cardType: number
  showType?: string
  /** A picture in place of the word that says what kind of card it is. */
  logo?: string
  /** The channels whose contents it shows; without any it shows media accounts. */
  channels?: string[]
  /** How many of them a list shows. */
  count?: number
}

const CARDS: Card[] = [
  {
    title: '{place}&ldquo;快讯&rdquo;榜',
    cardType: 1,
    channels: ['pingan', 'minsheng', 'shizheng'],
    count: 8,
  },
  { title: '精彩视频', cardType: 2, channels: ['shipin'], logo: picture('icon/camera', 2, 60, 60) },
  { title: '小视频', cardType: 3, channels: ['xiaoshipin'] },
  { title: '推荐关注', cardType: 4 },
  { title: '<em>热门</em>专题', cardType: 5, showType: '2', channels: ['zhuanti'] },
]

/** How many contents lie behind a card. */
const BEHIND = 60

/** All contents that belong to a card, taken from its channels by turns. */
function gather(site: Edition, { channels = [] }: Card) {
  const lists = channels.map((alias) => contentsOf(site, alias, BEHIND))
  return Array.from({ length: BEHIND }, (_, at) => lists.flatMap((list) => list[at]?.record ?? []))
    .flat()
    .slice(0, BEHIND)
}

const accountsOf = (site: Edition) =>
  recommendedOf(site).map(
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

const cardId = (site: Edition, at: number) => idOf(`${site.siteId}/card/${at}`)

/** The cards that stand between the contents of the front page. */
export const cardsOf = (site: Edition) =>
  CARDS.map((card, at) => {
    const { title, cardType, showType = '1', logo = '', channels, count = 6 } = card
    const id = cardId(site, at)
    const list = channels ? gather(site, card) : accountsOf(site)
    return {
      id,
      contentId: id,
      siteId: site.siteId,
      contentType: STYLE_CARD,
      isTop: 0,
      data: {
        id,
        cardType,
        showType,
        contentType: STYLE_CARD,
        mListpattern: 0,
        title: title.replace('{place}', site.place),
        channelId: channelIdOf(site, 'toutiao'),
        logo,
        publishTime: minutesAgo(at * 60),
        list: list.slice(0, count),
      },
    }
  })

/** What lies behind a card, if there is such a one. */
export function contentsOfCard(site: Edition, id: unknown) {
  const card = CARDS.find((_, at) => cardId(site, at) === id)
  return card && (card.channels ? gather(site, card) : accountsOf(site))
}
