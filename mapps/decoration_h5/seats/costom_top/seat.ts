import type { Seat } from '#registry'
import { settingsOf } from './settings'

export default {
  load: () => import('./CostomTop.vue'),
  height(record) {
    const { height, isShown } = settingsOf(record)
    return isShown ? height : 0
  },
  isTop: (record) => settingsOf(record).isShown,
} satisfies Seat
