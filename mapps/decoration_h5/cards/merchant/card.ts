import type { Card } from '#cards'
import { editionName } from '#edition'

/** One edition shows what its merchants sell, too. */
const load = () =>
  editionName === 'obn' ? import('./MerchantGoods.vue') : import('./MerchantBox.vue')

export default { type: 3, load } satisfies Card
