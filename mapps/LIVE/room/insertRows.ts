interface InsertRowsOptions<Row> {
  /** Returns what identifies a row on the server. Rows without an id are never known. */
  idOf: (row: Row) => string | undefined
  /** The row before the loaded ones on the server, if there is one. */
  previousRow?: Row
}

/**
 * Inserts loaded rows into a list, each at its place, unless the list has them already. The newest row is first,
 * in the list and among the loaded rows.
 *
 * @returns the new list
 */
export function insertRows<Row>(
  list: Row[],
  loadedRows: Row[],
  { idOf, previousRow }: InsertRowsOptions<Row>,
) {
  const rows = [...list]
  const findIndex = (row: Row) => {
    const id = idOf(row)
    return id ? rows.findIndex((knownRow) => idOf(knownRow) === id) : -1
  }
  let position = 0
  if (previousRow) {
    const index = findIndex(previousRow)
    position = index < 0 ? rows.length : index + 1
  }
  for (const row of loadedRows) {
    const index = findIndex(row)
    if (index < 0) rows.splice(position, 0, row)
    position = index < 0 ? position + 1 : Math.max(position, index + 1)
  }
  return rows
}
