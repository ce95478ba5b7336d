/*
 * Has news entries drawn by `NewsItem.vue`, imported once `load` is called.
 */
import type { Card } from '#cards/cards'
import { EntryKind } from '#cards/entryKind'

export default { type: EntryKind.NEWS, load: () => import('./NewsItem.vue') } satisfies Card
