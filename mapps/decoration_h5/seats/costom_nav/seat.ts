import type { Seat } from '#registry'

export default {
  load: () => import('./ServiceGrid.vue'),
  height: 444,
} satisfies Seat
