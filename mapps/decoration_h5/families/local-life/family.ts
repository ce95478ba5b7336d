/*
 * Registers the blocks of local life by their codes, with components imported on demand and fixed
 * heights.
 */
import type { Family } from '#registry'

export default {
  type: 7,
  blocks: {
    701: { load: () => import('./HotActive.vue'), height: 420 },
    702: { load: () => import('./LifeCircle.vue'), height: 1000 },
    704: { load: () => import('./LocalLife.vue'), height: 1200 },
  },
} satisfies Family
