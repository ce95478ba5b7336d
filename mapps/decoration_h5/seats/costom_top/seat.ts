import type { Seat } from '#registry'
import { settingsOf } from './settings'

export default {
  load: () => import('./CostomTop.vue'),
  height: (record) => settingsOf(record).height,
  isTop: true,
} satisfies Seat
