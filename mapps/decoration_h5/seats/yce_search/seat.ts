/*
 * Keeps the component behind a dynamic import, its height of 88 outside.
 */
import type { Seat } from '#registry'

export default { load: () => import('./YceSearch.vue'), height: 88 } satisfies Seat
