import type { Seat } from '#registry'

export default { load: () => import('./TopNav.vue'), height: 88, isTop: true } satisfies Seat
