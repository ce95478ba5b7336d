import { toRaw, type Ref } from 'vue'
import { sift } from 'kit/json'
import { onPageShow } from 'kit/pages'
import { pageOf, type PageLoader } from 'kit/widgets/paging'

interface Renewal<Row> {
  /** Gives a page of the list. */
  load: PageLoader<Row>
  /** What the list has so far. */
  rows: Ref<Row[]>
  /** Tells entries apart. One that has no name is never taken for another. */
  nameOf: (row: Row) => unknown
}

/** A page from which rows come. */
export interface Place<Row> {
  load: PageLoader<Row>
  page: number
  size: number
}

/**
 * Asks anew for the row that was tapped last when the reader comes back from what it opened: they may
 * have changed it there. All other rows stay as they are, and so does the reader's place among them.
 */
export function useRenewal<Row extends object>({ load, rows, nameOf }: Renewal<Row>) {
  const places = new WeakMap<object, Place<Row>>()
  let tapped: Row | undefined

  const isSame = (one: Row, other: Row) => !!nameOf(one) && nameOf(one) === nameOf(other)
  const isKnown = (row: Row) => rows.value.some((one) => isSame(one, row))

  /** Gives a page whose rows will be renewed from there. */
  async function fetch(place: Place<Row>) {
    const answer = await place.load(place.page, place.size)
    if (!answer) return
    const found = pageOf(answer, place.size)
    for (const row of found.rows) places.set(toRaw(row), place)
    return found
  }

  /** The next page for the list. It begins with rows that are there already if new entries moved them on. */
  async function find(page: number, size: number) {
    const found = await fetch({ load, page, size })
    if (!found || page === 1) return found
    let isNew = false
    return { ...found, rows: sift(found.rows, (row) => (isNew ||= !isKnown(row))) }
  }

  /** The row as it is now; null when it has gone, nothing when that can't be told. */
  async function look(row: Row, place: Place<Row>) {
    const at = rows.value.indexOf(row)
    const before = at > 0 && nameOf(rows.value[at - 1]!)
    const later = new Set(rows.value.slice(at + 1).map(nameOf))
    const seen: Row[] = []
    /** Whether its place was seen, and something else there. */
    const isPassed = () =>
      seen.some((one, n) => later.has(nameOf(one)) || (n && nameOf(seen[n - 1]!) === before))

    let isOver = false
    for (const page of [place.page, place.page + 1]) {
      const answer = await fetch({ ...place, page })
      if (!answer) return
      const found = answer.rows.find((one) => isSame(one, row))
      if (found) return found
      seen.push(...answer.rows)
      isOver = !answer.more || isPassed()
      if (isOver) break
    }
    if (!isOver) return // so much is new that it stands further on

    // Others have gone before it, or what was done to it brought it to the front.
    for (const page of new Set([place.page - 1, 1])) {
      if (page < 1 || page >= place.page) continue
      const answer = await fetch({ ...place, page })
      if (!answer) return
      const found = answer.rows.find((one) => isSame(one, row))
      if (found) return found
    }
    return null
  }

  /** What came after a row that has gone moved up: so the next page begins later. */
  async function closeGap() {
    const last = rows.value[rows.value.length - 1]
    const place = last && places.get(toRaw(last))
    const answer = place?.load === load ? await fetch(place) : undefined
    if (answer) rows.value.push(...answer.rows.filter((row) => !isKnown(row)))
  }

  /** Shows how a row is now, or takes it away if it has gone. */
  async function renew(row: Row) {
    const place = places.get(toRaw(row))
    if (!place || !nameOf(row) || !rows.value.includes(row)) return
    const fresh = await look(row, place)
    const at = rows.value.indexOf(row)
    if (fresh === undefined || at < 0) return
    if (!fresh) {
      rows.value.splice(at, 1)
      return closeGap()
    }
    places.set(toRaw(row), places.get(toRaw(fresh))!)
    for (const name of Object.keys(row)) if (!(name in fresh)) Reflect.deleteProperty(row, name)
    Object.assign(row, fresh)
  }

  onPageShow(() => {
    const row = tapped
    tapped = undefined
    if (row) renew(row)
  })

  return { find, fetch, renew, tap: (row: Row) => (tapped = row) }
}
