import type { Seat } from '#registry'

export default {
  load: () => import('./UmqTop.vue'),
  height: 560,
  isEarly: true,
  isTop: true,
} satisfies Seat
