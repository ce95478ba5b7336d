import type { Card } from '#cards'

export default { type: 4, load: () => import('./Interest.vue') } satisfies Card
