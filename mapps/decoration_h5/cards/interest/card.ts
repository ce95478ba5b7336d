/*
 * Names `Interest.vue` for posts and imports it on demand.
 */
import type { Card } from '#cards'
import { EntryKind } from '#entryKind'

export default { type: EntryKind.POST, load: () => import('./Interest.vue') } satisfies Card
