import type { Seat } from '#registry'

export default {
  load: () => import('#components/tops/ServiceGrid.vue'),
  height: 444,
} satisfies Seat
