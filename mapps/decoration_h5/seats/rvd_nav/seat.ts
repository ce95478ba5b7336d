import type { Seat } from '#registry'

export default {
  load: () => import('#seats/costom_nav/ServiceGrid.vue'),
  height: 444,
  props: () => ({ site: import.meta.env.VITE_SITE_TALVYN }),
  isEarly: true,
} satisfies Seat
