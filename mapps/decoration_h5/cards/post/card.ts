/*
 * Ties posts to `Interest.vue`, imported only when `load` runs.
 */
import type { Card } from '#cards/cards'
import { EntryKind } from '#cards/entryKind'

export default { type: EntryKind.POST, load: () => import('./Interest.vue') } satisfies Card
