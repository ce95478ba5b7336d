/*
 * Registers one grid for the whole family, with a height worked out from its record and a request
 * that starts early.
 */
import type { Family } from '#registry'
import { gridHeight } from './layout'
import { askAhead } from './services'

export default {
  type: 1,
  others: { load: () => import('./NavGrid.vue'), height: gridHeight, askAhead },
} satisfies Family
