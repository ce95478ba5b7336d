/** A reporter, programme or member of the community that the editors recommend. */
export interface Recommended {
  id: string
  name?: string
  username?: string
  logo?: string
  headimg?: string
  /** Of a programme. */
  channelId?: string
  /** Of a member. */
  userId?: string
}

export const INSERTIONS = ['记者发现', '节目推荐', '圈友发现'] as const
export type InsertionName = (typeof INSERTIONS)[number]

/** A card among the posts that recommends some of a kind. */
export interface InsertionCard {
  type: 'insert'
  name: InsertionName
  list: Recommended[]
}

const IN_A_CARD = 3
const CARDS_OF_A_KIND = 3

/** The cards in the order in which they come: one of each kind, then the next of each. */
export function cardsOf(sources: Record<InsertionName, Recommended[]>) {
  const cards: InsertionCard[] = []
  for (let turn = 0; turn < CARDS_OF_A_KIND; turn++) {
    for (const name of INSERTIONS) {
      const list = sources[name].slice(turn * IN_A_CARD, (turn + 1) * IN_A_CARD)
      if (list.length) cards.push({ type: 'insert', name, list })
    }
  }
  return cards
}

const CARDS_ON_A_PAGE = 2
const POSTS_BEFORE_A_CARD = 5

/**
 * Gives each page its cards, the next ones in their order. What came too late for a page stands on the
 * one that follows.
 */
export function dealCards() {
  const dealt: InsertionCard[][] = []
  const keyOf = ({ name, list }: InsertionCard) => `${name} ${list[0]!.id}`

  return (page: number, cards: InsertionCard[]) => {
    const before = dealt
      .slice(0, page - 1)
      .flat()
      .map(keyOf)
    const left = cards.filter((card) => !before.includes(keyOf(card)))
    return (dealt[page - 1] = left.slice(0, CARDS_ON_A_PAGE))
  }
}

/** A page's posts with its cards: one behind every fifth post. */
export function insertCards<Post>(posts: Post[], cards: InsertionCard[]) {
  const rows: (Post | InsertionCard)[] = [...posts]
  cards.forEach((card, index) => {
    const place = POSTS_BEFORE_A_CARD + index * (POSTS_BEFORE_A_CARD + 1)
    if (place <= rows.length) rows.splice(place, 0, card)
  })
  return rows
}

export const isCard = (row: object): row is InsertionCard =>
  (row as Partial<InsertionCard>).type === 'insert'
