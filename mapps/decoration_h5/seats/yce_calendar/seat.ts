/*
 * Gives a height of 750 without waiting for the lazily imported component.
 */
import type { Seat } from '#registry'

export default { load: () => import('./YceCalendar.vue'), height: 750 } satisfies Seat
