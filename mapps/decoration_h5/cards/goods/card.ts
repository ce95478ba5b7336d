import type { Card } from '#cards'
import { EntryKind } from '#entryKind'

export default { type: EntryKind.GOODS, load: () => import('./GoodsBox.vue') } satisfies Card
