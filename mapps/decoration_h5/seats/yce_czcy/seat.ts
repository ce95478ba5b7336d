/*
 * Pairs a height of 592 with a component imported on demand.
 */
import type { Seat } from '#registry'

export default { load: () => import('./YceCzcy.vue'), height: 592 } satisfies Seat
