import { hash } from 'node:crypto'

/** An id as the content system gives them: 32 hexadecimal digits, the same for the same name. */
export const idOf = (name: string) => hash('md5', name)

/** Address of a drawn picture; `what` is its kind and what is to be seen, as in `city/metro`. */
export const picture = (what: string, seed: string | number, width: number, height: number) =>
  `https://static.velmor.example/pictures/${what}-${seed}.svg?w=${width}&h=${height}`

/** The local time some minutes ago, as `2027-01-31 08:05:00`. */
export function minutesAgo(minutes: number) {
  const time = new Date(Date.now() - minutes * 60_000)
  const local = new Date(time.getTime() - time.getTimezoneOffset() * 60_000)
  return local.toISOString().slice(0, 19).replace('T', ' ')
}

/** The local date some days from now, as `2027-01-31`. */
export const dayIn = (days: number) => minutesAgo(-days * 24 * 60).slice(0, 10)

export const today = () => dayIn(0)

/** Sorts by times like that, the latest first. */
export const byTime = <Row>(rows: Row[], timeOf: (row: Row) => string) =>
  rows.sort((a, b) => {
    const [one, other] = [timeOf(a), timeOf(b)]
    return one < other ? 1 : one > other ? -1 : 0
  })

/** Whether a search for `keywords` finds `text`; without keywords it finds everything. */
export const isFound = (text: string, keywords: unknown) =>
  text.toLowerCase().includes(
    String(keywords ?? '')
      .trim()
      .toLowerCase(),
  )

/** The page of a list that a call asks for; forms send numbers as texts. */
export function pageOf<Row>(rows: Row[], asked: { pageNum?: unknown; pageSize?: unknown }) {
  const pageNum = Number(asked.pageNum) || 1
  const pageSize = Number(asked.pageSize) || 10
  return {
    list: rows.slice((pageNum - 1) * pageSize, pageNum * pageSize),
    total: rows.length,
    pages: Math.ceil(rows.length / pageSize),
    pageNum,
    pageSize,
  }
}
