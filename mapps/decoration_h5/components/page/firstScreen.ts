import { rpxToPx } from 'kit/utils/units'
import type { ComponentRecord } from '#assembly'
import { heightOf } from '#registry'

/** How many blocks begin on the first screen, by about how high each will be. */
export function countOnScreen(blocks: ComponentRecord[]) {
  let room = innerHeight
  const next = blocks.findIndex((block) => {
    if (room <= 0) return true
    room -= rpxToPx(heightOf(block)) / (block.span === 12 ? 2 : 1)
    return false
  })
  return next < 0 ? blocks.length : next
}
