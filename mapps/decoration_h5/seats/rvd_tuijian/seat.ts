import type { Seat } from '#registry'

export default { load: () => import('./RvdTuijian.vue'), height: 0 } satisfies Seat
