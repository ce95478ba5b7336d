/*
 * Tells a height of 262 ahead of the component, which load imports.
 */
import type { Seat } from '#registry'

export default { load: () => import('./YceWdzz.vue'), height: 262 } satisfies Seat
