import type { ComponentRecord } from '#assembly'
import { heightOf } from '#registry'

/** Design pixels across the window. */
const WIDTH = 750

/** How many blocks begin on the first screen, by about how high each will be. */
export function countOnScreen(blocks: ComponentRecord[]) {
  let room = (innerHeight / innerWidth) * WIDTH
  const next = blocks.findIndex((block) => {
    if (room <= 0) return true
    room -= heightOf(block) / (block.span === 12 ? 2 : 1)
    return false
  })
  return next < 0 ? blocks.length : next
}
