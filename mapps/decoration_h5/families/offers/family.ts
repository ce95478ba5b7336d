/*
 * Maps the block codes 301 to 310 to their components and heights. Each component is imported only
 * when its load is called, and goods and coupons also get heightOf, which yields no height unless
 * the record has one of at least 1.
 */
import type { Family } from '#registry'
import { heightOf } from './sources'

const goods = {
  load: () => import('./Goods.vue'),
  height: 400,
  props: heightOf,
}
const sale = { load: () => import('./PanicBuying.vue'), height: 360 }

export default {
  type: 3,
  blocks: {
    301: goods,
    302: goods,
    303: goods,
    304: { load: () => import('./Coupon.vue'), height: 290, props: heightOf },
    305: sale,
    306: sale,
    307: { load: () => import('./HotElectronics.vue'), height: 1200 },
    308: { load: () => import('./GoodPackage.vue'), height: 1200 },
    309: { load: () => import('./GoodPackageLeft.vue'), height: 1200 },
    310: { load: () => import('./LifeNavigation.vue'), height: 560 },
  },
} satisfies Family
