import type { Seat } from '#registry'

export default {
  load: () => import('./ObnHotActivityMore.vue'),
  height: 1600,
  isTop: true,
} satisfies Seat
