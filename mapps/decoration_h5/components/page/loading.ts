import { componentOf, knownComponent, type Part } from '#parts'
import { createLoaderQueue } from './loadQueue'

const queue = createLoaderQueue()

/** What draws a block; those above it come first. Rejects when its code doesn't arrive. */
export async function loadBlock(block: Part, index: number) {
  const known = knownComponent(block)
  if (known) return known
  try {
    return await queue.add({ priority: index, run: () => componentOf(block) })
  } catch (error) {
    console.error('组件加载失败', error)
    throw error
  }
}

/** Some web views don't tell when they are idle. */
export const idle = () =>
  new Promise<unknown>((begin) => {
    if ('requestIdleCallback' in window) requestIdleCallback(begin, { timeout: 1000 })
    else setTimeout(begin, 200)
  })

const BATCH = 4

/**
 * Fetches the code of blocks before the reader comes to them, a few at a time: the network may be gone by
 * then.
 */
export async function fetchAhead(blocks: (Part | undefined)[], isWanted: () => boolean) {
  for (let from = 0; from < blocks.length; from += BATCH) {
    await idle()
    if (!isWanted()) return
    const batch = blocks.slice(from, from + BATCH)
    const loads = batch.map((block) => block && loadBlock(block, Infinity)) // after all that is near
    await Promise.all(loads).catch(() => {}) // blocks ask again themselves
  }
}
