import { user } from 'kit/user'
import { readStored, store } from '#stored'

interface Handed {
  reader?: string
  name: string
  record: unknown
}

const KEY = 'civilization_handed_over'
/** Windows may fail to open, or close before they have taken theirs. */
const MOST = 10

const readOwn = () =>
  (readStored<Handed[]>(KEY) ?? []).filter(({ reader }) => reader === user.value.id)

/**
 * Gives what a list shows to the page that it opens, which may stand in a window of its own. The page's
 * address could tell it as well, but anybody can write one.
 */
export function handOver(name: string, record: unknown) {
  const others = readOwn().filter((one) => one.name !== name)
  store(KEY, [{ reader: user.value.id, name, record }, ...others].slice(0, MOST))
}

/** What a list has just shown to the same reader. It is given once: later the server knows better. */
export function takeOver<Record>(name: string) {
  const own = readOwn()
  const found = own.find((one) => one.name === name)
  if (!found) return
  store(
    KEY,
    own.filter((one) => one !== found),
  )
  return found.record as Record
}
