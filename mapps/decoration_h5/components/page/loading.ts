import { componentOf, type Part } from '#parts'
import { createLoaderQueue } from './loadQueue'

const queue = createLoaderQueue()

/** What the reader sees first comes first. */
const priorityOf = (index: number) => (index < 6 ? 0 : index < 10 ? 1 : 2)

/** What draws a block; nothing when its code doesn't arrive. */
export async function loadBlock(block: Part, index: number) {
  try {
    return await queue.add({ priority: priorityOf(index), run: () => componentOf(block) })
  } catch (error) {
    console.error('组件加载失败', error)
  }
}
