export interface Spot {
  left: number
  top: number
}

export interface Size {
  width: number
  height: number
}

interface Docking {
  /** Distances that it keeps from the window's sides, and from its top and bottom. */
  xEdge: number
  yEdge: number
  /** Goes to the nearer side. */
  autoDocking: boolean
}

/** Nearer than this to the beginning of the window it goes to its edge. */
const NEAR = 20

const within = (way: number, edge: number, most: number) =>
  way < NEAR ? edge : Math.min(way, most)

/** Where a thing comes to rest that was let go of at a spot. */
export function restOf(spot: Spot, size: Size, window: Size, docking: Docking): Spot {
  const { xEdge, yEdge, autoDocking } = docking
  const mostLeft = window.width - size.width - xEdge
  const isLeft = spot.left < (window.width - size.width) / 2
  const left = autoDocking ? (isLeft ? xEdge : mostLeft) : spot.left
  return {
    left: within(left, xEdge, mostLeft),
    top: within(spot.top, yEdge, window.height - size.height - yEdge),
  }
}
