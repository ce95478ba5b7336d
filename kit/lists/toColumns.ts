interface ColumnOptions<Item> {
  /** Height of an item, in any unit. */
  heightOf: (item: Item) => number
  /** How much lower the left column starts than the right one, in the same unit. */
  leftOffset?: number
  /** Whether the columns count as equally high before this item, so that it goes to the left. */
  isSectionStart?: (item: Item) => boolean
}

/**
 * Distributes items over two columns. Each goes into the shorter one, or to the left if they are equal.
 */
export function toColumns<Item>(
  items: Item[],
  { heightOf, leftOffset = 0, isSectionStart }: ColumnOptions<Item>,
): [left: Item[], right: Item[]] {
  const left: Item[] = []
  const right: Item[] = []
  /** Height of the left column minus that of the right one. */
  let difference = leftOffset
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
