/** Two columns, each item in the one that is shorter so far, at first the left. */
export function inColumns<Item>(
  items: Item[],
  heightOf: (item: Item) => number,
): [left: Item[], right: Item[]] {
  const [left, right]: [Item[], Item[]] = [[], []]
  let ahead = 0
  for (const item of items) {
    const goesLeft = ahead <= 0
    if (goesLeft) left.push(item)
    else right.push(item)
    ahead += goesLeft ? heightOf(item) : -heightOf(item)
  }
  return [left, right]
}
