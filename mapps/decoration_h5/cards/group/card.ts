/*
 * Names `GroupBuying.vue` for in-store entries and imports it on demand.
 */
import type { Card } from '#cards'
import { EntryKind } from '#entryKind'

export default { type: EntryKind.IN_STORE, load: () => import('./GroupBuying.vue') } satisfies Card
