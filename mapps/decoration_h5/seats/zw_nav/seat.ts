/*
 * Offers a component through a deferred import, with its height of 340.
 */
import type { Seat } from '#registry'

export default { load: () => import('./ZwNav.vue'), height: 340 } satisfies Seat
