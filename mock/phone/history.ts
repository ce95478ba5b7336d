import type { NewsRecord } from './screens/article'
import { edition, keep, state } from './state'

interface Entry {
  id: string | number
}

const MOST = 100
const NEWS = 'app newsHistory'

const putFirst = <Kept extends Entry>(entry: Kept, list: Kept[]) =>
  [entry, ...list.filter(({ id }) => String(id) !== String(entry.id))].slice(0, MOST)

/** Keeps what was read or heard, the latest first, where pages ask for it with `getDataByApp`. */
export function remember(list: 'newsHistory' | 'radioHistory', entry: Entry) {
  const place = `app ${list}`
  const before: Entry[] = JSON.parse((state.kept[place] as string) ?? '[]')
  keep(place, JSON.stringify(putFirst(entry, before)))
}

/** Each reader has a list of their own. */
const placeOf = (user: string) => `read ${user}`

/** What the reader has read, the latest first. It begins with what they read on an older phone. */
export async function readRecords(user = state.user) {
  const place = placeOf(user)
  if (user && !state.kept[place]) {
    const answer = await fetch(`${edition().subDomain}/native/read/${user}`)
    const before = answer.ok ? await answer.json() : []
    if (!state.kept[place]) keep(place, before)
    if (!state.kept[NEWS]) keep(NEWS, JSON.stringify(before))
  }
  return (state.kept[place] as NewsRecord[]) ?? []
}

/** Adds to the list of who is logged in; nobody else has one. */
export async function rememberRead(record: NewsRecord) {
  const { user } = state
  if (!user) return
  const read = { ...record, data: { ...record.data, readTime: String(Date.now()) } }
  keep(placeOf(user), putFirst(read, await readRecords(user)))
}

export const forgetRead = () => keep(placeOf(state.user), [])
