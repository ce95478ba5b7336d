import type { Seat } from '#registry'

export default {
  load: () => import('#components/tops/ServiceGrid.vue'),
  height: 444,
  props: () => ({ site: import.meta.env.VITE_SITE_TALVYN }),
  isEarly: true,
} satisfies Seat
