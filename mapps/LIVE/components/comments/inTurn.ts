/** Has each piece of work wait for those before it, however they end. */
export function inTurn<Given extends unknown[], Result>(
  work: (...given: Given) => Promise<Result>,
) {
  let last: Promise<unknown> = Promise.resolve()
  return (...given: Given) => {
    const next = last.then(() => work(...given))
    last = next.catch(() => {})
    return next
  }
}
