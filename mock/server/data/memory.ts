import type { Edition } from '../../editions.ts'

/**
 * Keeps something for everything that has a name in an edition, such as a channel by its alias, for as
 * long as the centre runs. It begins with what `start` gives when somebody first asks for it.
 */
export function perName<Kept>(start: (site: Edition, name: string) => Kept) {
  const kept = new Map<string, Kept>()
  return (site: Edition, name: string) => {
    const key = `${site.siteId}/${name}`
    if (!kept.has(key)) kept.set(key, start(site, name))
    return kept.get(key)!
  }
}

/** The same for every reader, by their ids. */
export const perReader = perName

/** The same for the edition as a whole. */
export function perEdition<Kept>(start: (site: Edition) => Kept) {
  const kept = perName(start)
  return (site: Edition) => kept(site, '')
}
