import { keep, state } from './state'

interface Entry {
  id: string | number
}

const MOST = 100

/** Keeps what was read or heard, the latest first, where pages ask for it with `getDataByApp`. */
export function remember(list: 'newsHistory' | 'radioHistory', entry: Entry) {
  const place = `app ${list}`
  const before: Entry[] = JSON.parse((state.kept[place] as string) ?? '[]')
  const others = before.filter(({ id }) => String(id) !== String(entry.id))
  keep(place, JSON.stringify([entry, ...others].slice(0, MOST)))
}
