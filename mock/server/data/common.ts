import { AsyncLocalStorage } from 'node:async_hooks'
import { hash } from 'node:crypto'

/** Returns an id like those of the servers: 32 hexadecimal digits, always the same for the same name. */
export const hashId = (name: string) => hash('md5', name)

/**
 * Returns the URL of an image that the mock server draws.
 *
 * @param subject kind and name of what the image shows, such as `city/metro`
 * @param seed chooses one of many versions of the image
 */
export const imageUrl = (subject: string, seed: string | number, width: number, height: number) =>
  `https://static.velmor.example/pictures/${subject}-${seed}.svg?w=${width}&h=${height}`

/** Returns the local time some minutes ago, in the format `2027-01-31 08:05:00`. */
export function minutesAgo(minutes: number) {
  const time = new Date(Date.now() - minutes * 60_000)
  const local = new Date(time.getTime() - time.getTimezoneOffset() * 60_000)
  return local.toISOString().slice(0, 19).replace('T', ' ')
}

/** Returns the local date some days from now, in the format `2027-01-31`. Negative numbers mean the past. */
export const dateInDays = (days: number) => minutesAgo(-days * 24 * 60).slice(0, 10)

export const today = () => dateInDays(0)

/**
 * Sorts an array in place and returns it.
 *
 * @param getTime returns an item's time in the format of `minutesAgo`
 */
export const sortNewestFirst = <Item>(items: Item[], getTime: (item: Item) => string) =>
  items.sort((a, b) => {
    const [timeA, timeB] = [getTime(a), getTime(b)]
    if (timeA === timeB) return 0
    return timeA < timeB ? 1 : -1
  })

/** Returns whether a text contains the keywords, ignoring case. Every text matches empty keywords. */
export const matchesKeywords = (text: string, keywords: unknown) =>
  text.toLowerCase().includes(
    String(keywords ?? '')
      .trim()
      .toLowerCase(),
  )

/**
 * Fault that `paginate` simulates during a request:
 *
 * - `newEntries`: somebody has published a new entry before each further page, so each page starts with the
 *   last entry of the page before
 * - `largeTotal`: the list claims to have many more pages than it has
 */
export const listFault = new AsyncLocalStorage<'newEntries' | 'largeTotal' | undefined>()

/**
 * Returns the requested page of a list, with the fields that servers add, such as `total`.
 *
 * @param fields fields of the request. Numbers may be strings
 */
export function paginate<Item>(items: Item[], fields: { pageNum?: unknown; pageSize?: unknown }) {
  const pageNum = Number(fields.pageNum) || 1
  const pageSize = Number(fields.pageSize) || 10
  const fault = listFault.getStore()
  const newEntryCount = fault === 'newEntries' ? pageNum - 1 : 0
  const start = (pageNum - 1) * pageSize - newEntryCount
  const total = fault === 'largeTotal' ? items.length + 1000 : items.length + newEntryCount
  return {
    list: items.slice(start, start + pageSize),
    total,
    pages: Math.ceil(total / pageSize),
    pageNum,
    pageSize,
  }
}
