import type { Card } from '#cards'
import { EntryKind } from '#entryKind'

export default { type: EntryKind.PLACE, load: () => import('./LifeCircleItem.vue') } satisfies Card
