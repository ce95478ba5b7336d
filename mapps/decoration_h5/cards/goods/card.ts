/*
 * Has goods drawn by `GoodsBox.vue`, imported only once `load` is called.
 */
import type { Card } from '#cards/cards'
import { EntryKind } from '#cards/entryKind'

export default { type: EntryKind.GOODS, load: () => import('./GoodsBox.vue') } satisfies Card
