/*
 * Has places drawn by `LifeCircleItem.vue`, imported once `load` is called.
 */
import type { Card } from '#cards/cards'
import { EntryKind } from '#cards/entryKind'

export default { type: EntryKind.PLACE, load: () => import('./LifeCircleItem.vue') } satisfies Card
