import type { Part } from '#parts'

/** `<name>/card.ts` exports one by default. Its component gets the list's entry as `data`. */
export interface Card extends Part {
  /** An `EntryKind`. */
  type: number
}

const cards = Object.values(
  import.meta.glob<Card>('./*/card.ts', { eager: true, import: 'default' }),
)

/** What draws an entry of a list; nothing for a kind that nobody knows. */
export const cardOf = (type: number) => cards.find((card) => card.type === type)
