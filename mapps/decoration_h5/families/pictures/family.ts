import type { ComponentRecord } from '#assembly'
import { atHand } from '#parts'
import type { BlockPart, Family } from '#registry'
import { heightOf, imageCodeTable } from './imageCodes'
import ImageRenderer from './ImageRenderer.vue'

/** Stands at once: it asks for the pictures and for what draws them at the same time. */
const load = atHand(ImageRenderer)

const blocks = Object.entries(imageCodeTable).map(([code, part]): [string, BlockPart] => [
  code,
  { load, inner: part, height: (record: ComponentRecord) => heightOf(record, part!) },
])

export default { type: 2, blocks: Object.fromEntries(blocks) } satisfies Family
