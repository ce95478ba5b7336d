import type { Card } from '#cards'
import { editionName } from '#edition'
import { EntryKind } from '#entryKind'

/** One edition shows what its merchants sell, too. */
const load = () =>
  editionName === 'obn' ? import('./MerchantGoods.vue') : import('./MerchantBox.vue')

export default { type: EntryKind.MERCHANT, load } satisfies Card
