/** Draws so many of a list's entries by lot; all of them, in another order, where there are fewer. */
export function drawSome<Item>(list: Item[], count: number) {
  const drawn = [...list]
  for (let last = drawn.length - 1; last > 0; last--) {
    const other = Math.floor(Math.random() * (last + 1))
    ;[drawn[last], drawn[other]] = [drawn[other]!, drawn[last]!]
  }
  return drawn.slice(0, count)
}
