/*
 * Draws merchants with one of two components, chosen from the variant when `load` runs.
 */
import type { Card } from '#cards/cards'
import { EntryKind } from '#cards/entryKind'
import { variant } from '#variant'

const load = () =>
  variant.showsMerchantGoods ? import('./MerchantGoods.vue') : import('./MerchantBox.vue')

export default { type: EntryKind.MERCHANT, load } satisfies Card
