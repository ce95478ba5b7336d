import type { Edition } from '../../editions.ts'

/**
 * Keeps something for every reader of every edition, for as long as the centre runs. It begins with
 * what `start` gives.
 */
export function perReader<Kept>(start: (site: Edition, userId: string) => Kept) {
  const kept = new Map<string, Kept>()
  return (site: Edition, userId: string) => {
    const key = `${site.siteId}/${userId}`
    if (!kept.has(key)) kept.set(key, start(site, userId))
    return kept.get(key)!
  }
}
