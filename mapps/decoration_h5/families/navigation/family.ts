import type { Family } from '#registry'
import { gridHeight } from './layout'

export default {
  type: 1,
  others: { load: () => import('./NavGrid.vue'), height: gridHeight },
} satisfies Family
