interface ColumnOptions<Item> {
  /** Height of an item, in any unit. */
  heightOf: (item: Item) => number
  /** Distance by which the left column starts lower than the right one, in the unit of `heightOf`. */
  leftStartHeight?: number
  /**
   * Whether `item` starts a new section. Each section starts on the left, as if both columns were equally
   * high.
   */
  isSectionStart?: (item: Item) => boolean
}

/**
 * Distributes items over two columns. Each item goes into the shorter column, or into the left one if both
 * are equally high.
 */
export function toColumns<Item>(
  items: Item[],
  { heightOf, leftStartHeight = 0, isSectionStart }: ColumnOptions<Item>,
): [left: Item[], right: Item[]] {
  const left: Item[] = []
  const right: Item[] = []
  /** Height of the left column minus that of the right one. */
  let difference = leftStartHeight
  for (const item of items) {
    if (isSectionStart?.(item)) difference = 0
    if (difference <= 0) {
      left.push(item)
      difference += heightOf(item)
    } else {
      right.push(item)
      difference -= heightOf(item)
    }
  }
  return [left, right]
}
