import type { Edition } from '../../editions.ts'

/**
 * Wraps a function so that it is called only once for each edition and key, such as the alias of a
 * channel. Later calls return the same result, with all changes made to it, until the mock server stops.
 */
export function oncePerKey<Result>(create: (edition: Edition, key: string) => Result) {
  const results = new Map<string, Result>()
  return (edition: Edition, key: string) => {
    const resultKey = `${edition.siteId}/${key}`
    if (!results.has(resultKey)) results.set(resultKey, create(edition, key))
    return results.get(resultKey)!
  }
}

/** Like `oncePerKey`. The key is the id of a user. */
export const oncePerUser = oncePerKey

/** Like `oncePerKey`, for a function that needs only the edition. */
export function oncePerEdition<Result>(create: (edition: Edition) => Result) {
  const getResult = oncePerKey(create)
  return (edition: Edition) => getResult(edition, '')
}
