import { metresBetween, type Position } from '#place'

/** How far one thing is from another: "860m" or "1.2km"; empty if one of them is nowhere. */
export function formatDistance(one?: Position, other?: Position) {
  if (!one || !other) return ''
  const metres = metresBetween(one, other)
  return metres < 1000 ? `${Math.round(metres)}m` : `${(metres / 1000).toFixed(1)}km`
}
