export interface Position {
  left: number
  top: number
}

export interface Size {
  width: number
  height: number
}

interface DropOptions {
  /** Distance from the left and right edge of the page, in px. */
  xEdge: number
  /** Distance from the top and bottom edge of the page, in px. */
  yEdge: number
  /** Whether the element moves to the nearer side of the page. */
  autoDocking: boolean
}

/**
 * Distance in px from the left and top edge of the page. An element that is released closer than this to an
 * edge moves to `xEdge` or `yEdge`.
 */
const SNAP_DISTANCE = 20

const limitOffset = (offset: number, edge: number, maxOffset: number) =>
  offset < SNAP_DISTANCE ? edge : Math.min(offset, maxOffset)

/** Returns where a dragged element ends up when it is released at `position`. */
export function getDropPosition(
  position: Position,
  size: Size,
  pageSize: Size,
  options: DropOptions,
): Position {
  const { xEdge, yEdge, autoDocking } = options
  const maxLeft = pageSize.width - size.width - xEdge
  const isInLeftHalf = position.left < (pageSize.width - size.width) / 2
  const dockedLeft = isInLeftHalf ? xEdge : maxLeft
  return {
    left: limitOffset(autoDocking ? dockedLeft : position.left, xEdge, maxLeft),
    top: limitOffset(position.top, yEdge, pageSize.height - size.height - yEdge),
  }
}
