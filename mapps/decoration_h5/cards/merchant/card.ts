import type { Card } from '#cards/cards'
import { variant } from '#variant'
import { EntryKind } from '#cards/entryKind'

const load = () =>
  variant.showsMerchantGoods ? import('./MerchantGoods.vue') : import('./MerchantBox.vue')

export default { type: EntryKind.MERCHANT, load } satisfies Card
