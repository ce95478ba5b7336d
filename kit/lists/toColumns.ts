interface Placing<Item> {
  /** Of an item in relation to the others, as it will be. */
  heightOf: (item: Item) => number
  /** How much higher the left column begins than the right one. */
  ahead?: number
  /** Whether the columns begin anew with an item, as if they were level. */
  begins?: (item: Item) => boolean
}

/** Two columns, each item in the one that is shorter so far, at first the left. */
export function inColumns<Item>(
  items: Item[],
  { heightOf, ahead = 0, begins }: Placing<Item>,
): [left: Item[], right: Item[]] {
  const [left, right]: [Item[], Item[]] = [[], []]
  for (const item of items) {
    if (begins?.(item)) ahead = 0
    const goesLeft = ahead <= 0
    if (goesLeft) left.push(item)
    else right.push(item)
    ahead += goesLeft ? heightOf(item) : -heightOf(item)
  }
  return [left, right]
}
