import type { Seat } from '#registry'

export default { load: () => import('./ObnHotActivity.vue'), height: 1200 } satisfies Seat
