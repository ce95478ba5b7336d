import { shallowReactive, type Ref } from 'vue'
import { toPage, type PageLoader } from 'kit/lists/usePaging'
import { onPageShow } from 'kit/pages'

interface Renewal<Row> {
  /** Gives a page of the list. */
  load: PageLoader<Row>
  /** What the list has so far. */
  rows: Ref<Row[]>
  /** Tells entries apart. One that has no name is never taken for another. */
  nameOf: (row: Row) => unknown
}

/** A page from which rows come: of the list itself, or of another that lends it some. */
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
  const places = shallowReactive(new WeakMap<Row, Place<Row>>())
  let tapped: Row | undefined

  const findSame = (all: Row[], row: Row) =>
    nameOf(row) ? all.find((one) => nameOf(one) === nameOf(row)) : undefined
  const isNew = (row: Row) => !findSame(rows.value, row)
  const isLent = (row: Row) => (places.get(row)?.load ?? load) !== load

  async function fetch(place: Place<Row>) {
    const answer = await place.load(place.page, place.size)
    if (!answer) return
    const found = toPage(answer, place.size)
    for (const row of found.rows) places.set(row, place)
    return found
  }

  /** The names on the latest page. */
  let latest = ''

  /** The next page for the list, without what it has already: new entries have moved that on. */
  async function find(page: number, size: number) {
    const found = await fetch({ load, page, size })
    if (!found) return
    const former = latest
    latest = String(found.rows.map(nameOf))
    if (page === 1) return found
    const fresh = found.rows.filter(isNew)
    // Some services give their last page again for all that would follow.
    const isRepeated = !!found.rows.length && !fresh.length && latest === former
    return { rows: fresh, hasMore: found.hasMore && !isRepeated }
  }

  /** The row as it is now; null when it has gone, nothing when that can't be told. */
  async function look(row: Row, place: Place<Row>) {
    const behind = rows.value.slice(rows.value.indexOf(row) + 1)
    let isPassed = false
    // New entries move it on, those that go move it back, and what was done to it may bring it to the front.
    for (const page of new Set([place.page, place.page + 1, place.page - 1, 1])) {
      if (!page || (isPassed && page > place.page)) continue
      const answer = await fetch({ ...place, page })
      if (!answer) return
      const found = findSame(answer.rows, row)
      if (found) return found
      isPassed ||= !answer.hasMore || answer.rows.some((one) => findSame(behind, one))
    }
    return isPassed ? null : undefined // otherwise so much is new that it stands further on
  }

  /** What came after a row that has gone moved up: so the next page begins later. */
  async function closeGap() {
    const last = rows.value[rows.value.length - 1]
    const place = last && !isLent(last) && places.get(last)
    const answer = place && (await fetch(place))
    if (answer) rows.value.push(...answer.rows.filter(isNew))
  }

  /** Shows how a row is now, or takes it away if it has gone. */
  async function renew(row: Row) {
    const place = places.get(row)
    if (!place || !nameOf(row) || !rows.value.includes(row)) return
    // What was lent may stand in the list itself by now.
    const fresh = (isLent(row) && (await look(row, { ...place, load }))) || (await look(row, place))
    const at = rows.value.indexOf(row)
    if (fresh === undefined || at < 0) return
    if (!fresh) {
      rows.value.splice(at, 1)
      return closeGap()
    }
    places.set(row, places.get(fresh)!)
    for (const name of Object.keys(row)) if (!(name in fresh)) Reflect.deleteProperty(row, name)
    Object.assign(row, fresh)
  }

  onPageShow(() => {
    const row = tapped
    tapped = undefined
    if (row) renew(row)
  })

  return {
    find,
    fetch,
    isNew,
    isLent,
    renew,
    tap: (row: Row) => {
      tapped = row
    },
  }
}
