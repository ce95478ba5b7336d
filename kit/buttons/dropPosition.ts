export interface Position {
  left: number
  top: number
}

export interface Size {
  width: number
  height: number
}

interface DropOptions {
  /**
   * Minimum distance from the right edge of the page, in px. Also the distance from the left edge when the
   * element snaps to that edge.
   */
  xEdge: number
  /**
   * Minimum distance from the bottom edge of the page, in px. Also the distance from the top edge when the
   * element snaps to that edge.
   */
  yEdge: number
  /** Whether the element snaps to the left or right edge of the page, whichever is nearer. */
  autoDocking: boolean
}

/**
 * Distance from the left and top edge of the page, in px. An element that is released closer to one of these
 * edges snaps to it: its distance becomes `xEdge` or `yEdge`.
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
