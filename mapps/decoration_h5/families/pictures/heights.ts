import type { ComponentRecord } from '#assembly'

/** Height of a picture, in design pixels, by its width and the shape that the operator chose. */
export function heightAt(width: number, { aspectRatio }: ComponentRecord, otherwise: number) {
  const [across = 0, down = 0] = (aspectRatio ?? '').split('/').map(Number)
  return across > 0 && down > 0 ? (width / across) * down : otherwise
}

/** How wide pictures are that stand side by side, by how many there are. */
const WIDTHS: Partial<Record<number, number>> = { 2: 318, 3: 200, 4: 156 }

export const titleHeight = (record: ComponentRecord) =>
  heightAt(WIDTHS[record.numOnRow ?? 0] ?? 318, record, 178)

const countOf = (value: number | undefined, otherwise: number) =>
  Math.max(Math.floor(value ?? 0) || otherwise, 1)

/** Columns and rows of a page of pictures: no more rows than they fill. */
export function gridOf({ numOnRow, displayRowNum }: ComponentRecord, length: number) {
  const column = countOf(numOnRow, 2)
  const needed = Math.ceil(length / column) || Infinity
  return { column, row: Math.min(countOf(displayRowNum, 1), needed) }
}

/** The first of these that an operator gave, in design pixels. */
const sizeOf = (values: (number | undefined)[], otherwise: number) =>
  Math.max(values.find((value) => value !== undefined) ?? otherwise, 0)

/** Corners and distances of a big picture beside small ones. */
export function spacingOf(record: ComponentRecord) {
  const { bigImgConfig: big, smallImgConfig: small } = record
  return {
    radius: sizeOf(
      [record.itemBorderRadius, record.borderRadius, record.cardBorderRadius, big?.borderRadius],
      12,
    ),
    columnGap: sizeOf([record.columnGap, record.imgGap, big?.gap], 18),
    rowGap: sizeOf([record.rowGap, record.smallImgGap, small?.gap], 16),
  }
}

/** Rows of pictures that scroll sideways together, and how many each has; 0 for all in one. */
export function scrollRows(
  { numOnRow: column = 0, displayRowNum: row = 0 }: ComponentRecord,
  length: number,
) {
  if (column <= 0 || row <= 0) return { column: 0, row: 1 }
  return { column, row: Math.min(row, Math.ceil(length / column) || row) }
}
