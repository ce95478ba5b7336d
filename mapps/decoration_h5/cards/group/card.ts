import type { Card } from '#cards'

export default { type: 2, load: () => import('./GroupBuying.vue') } satisfies Card
