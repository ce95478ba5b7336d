import type { Seat } from '#registry'

export default {
  load: () => import('./RvdTop2.vue'),
  height: 424,
  isEarly: true,
  isTop: true,
} satisfies Seat
