import type { ComponentRecord } from '#assembly'
import { spaceWithin } from '#components/widgets/frame'

/** Code 101 chooses its rows. As a text it doesn't count. */
const CHOOSES_ROWS = 101

interface GridLayout {
  column: number
  /** Whether pages have two rows when one doesn't hold everything. */
  isDoubleRow: boolean
}

export function layoutOf({ code, numOnRow, displayRowNum }: ComponentRecord): GridLayout {
  const choosesRows = code === CHOOSES_ROWS
  const column = Math.floor(numOnRow ?? (choosesRows ? 4 : 2))
  return {
    column: column > 0 ? column : 2,
    isDoubleRow: !choosesRows || displayRowNum === 2,
  }
}

/** Rows of a page, by how many entries there are. */
export const rowsOf = ({ column, isDoubleRow }: GridLayout, length: number) =>
  isDoubleRow && length > column ? 2 : 1

/** Entries that stand on two pages at most; what is beyond them is behind the last one, `more`. */
export function withinPages<Entry>(entries: Entry[], layout: GridLayout, more: Entry) {
  const capacity = 2 * layout.column * rowsOf(layout, entries.length)
  return entries.length > capacity ? [...entries.slice(0, capacity - 1), more] : entries
}

/** Of a label's line, in design pixels. */
const LINE = 36

/** How labels are written, in design pixels, if the operator chose a size. */
export function labelSize({ fontSize }: ComponentRecord) {
  const size = 2 * (fontSize ?? 0) - 0.4
  return size > 0 ? size : undefined
}

/** Of an icon with its label and the space around them. */
export const cellHeight = (record: ComponentRecord) =>
  84 + 12 + Math.max((labelSize(record) ?? 0) + 1, LINE) + 24

/** How many cells are held while the entries are awaited: as many as were chosen, or two pages. */
export function heldCells(record: ComponentRecord) {
  const { column, isDoubleRow } = layoutOf(record)
  const most = 2 * column * (isDoubleRow ? 2 : 1)
  if (Number(record.contentExtractType) === 1) return most
  return Math.min(record.dataList?.length ?? 0, most)
}

/** The inner spacing of a grid belongs to its background picture. */
export const framed = (record: ComponentRecord): ComponentRecord =>
  record.showBg !== 0 && record.bgImg ? record : { ...record, showBg: 0, bgImg: '' }

const HEADER = 68
const DOTS = 20

export function gridHeight(record: ComponentRecord) {
  const layout = layoutOf(record)
  const cells = heldCells(record)
  const rows = cells && rowsOf(layout, cells)
  const dots = cells > layout.column * rows ? DOTS : 0
  const { above, below } = spaceWithin(framed(record))
  return above + (record.showTitle ? HEADER : 0) + cellHeight(record) * rows + dots + below
}
