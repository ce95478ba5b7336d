import type { Card } from '#cards'
import { EntryKind } from '#entryKind'

export default { type: EntryKind.NEWS, load: () => import('./NewsItem.vue') } satisfies Card
