/*
 * Ties the in-store kind to `GroupBuying.vue`, imported when `load` runs.
 */
import type { Card } from '#cards/cards'
import { EntryKind } from '#cards/entryKind'

export default { type: EntryKind.IN_STORE, load: () => import('./GroupBuying.vue') } satisfies Card
