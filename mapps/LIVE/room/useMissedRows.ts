import { effectScope, onScopeDispose } from 'vue'
import { toPage, type PageLoader } from 'kit/lists/usePaging'
import { onAnyMessage } from '#channel/messages'
import { hear } from '#events'
import { insertRows } from './insertRows'
import { takeIn } from './takeIn'

interface MissedRowsOptions<Row> {
  /** Returns a function that loads the newest rows first. */
  createLoader: () => PageLoader<Row>
  idOf: (row: Row) => string
  /** Returns the rows of the list, the newest first. */
  getRows: () => Row[]
  /** Whether the server lists a row. By default, it lists all. */
  isListed?: (row: Row) => boolean
  setRows: (rows: Row[]) => void
}

const PAGE_SIZE = 20

/**
 * Keeps a moderator's list complete. The channel sends a comment or report that waits for review only once, to
 * the moderators who are connected. So each time the channel has connected, this loads the rows that are newer
 * than the known ones, and updates the latest known ones.
 */
export function useMissedRows<Row extends object>({
  createLoader,
  idOf,
  getRows,
  isListed = () => true,
  setRows,
}: MissedRowsOptions<Row>) {
  /** Rows that were known before the gap; before the first one, if several gaps follow each other. */
  let knownIds: Set<string> | undefined
  /** Rows that messages have changed since the request began: its response may be older. */
  const changedIds = new Set<string>()

  async function loadMissedRows() {
    changedIds.clear()
    const loadPage = createLoader()
    const loadedRows: Row[] = []
    for (let page = 1; ; page++) {
      const response = await loadPage(page, PAGE_SIZE)
      if (!response) return undefined
      const { rows, hasMore } = toPage(response, PAGE_SIZE)
      loadedRows.push(...rows)
      const isComplete = !knownIds?.size || rows.some((row) => knownIds?.has(idOf(row)))
      if (isComplete || !hasMore) return loadedRows
    }
  }

  function applyMissedRows(loadedRows: Row[]) {
    const knownRows = new Map(getRows().map((row) => [idOf(row), row]))
    const isOutdated = (row: Row) => changedIds.has(idOf(row))
    for (const row of loadedRows) {
      const knownRow = knownRows.get(idOf(row))
      if (knownRow && !isOutdated(row)) Object.assign(knownRow, row)
    }
    // A row that isn't known although a message has changed it was deleted.
    const currentRows = loadedRows.filter((row) => knownRows.has(idOf(row)) || !isOutdated(row))
    setRows(insertRows(getRows(), currentRows, { idOf }))
  }

  let attempts = effectScope(true)
  onScopeDispose(() => attempts.stop())
  hear('connected', () => {
    knownIds ??= new Set(getRows().filter(isListed).map(idOf))
    attempts.stop()
    attempts = effectScope(true)
    attempts.run(() => {
      onAnyMessage(({ data }) => changedIds.add(idOf(Object(data))))
      takeIn(loadMissedRows, (rows) => {
        attempts.stop()
        knownIds = undefined
        applyMissedRows(rows)
      })
    })
  })
}
