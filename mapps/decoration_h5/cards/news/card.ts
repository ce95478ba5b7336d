import type { Card } from '#cards'

export default { type: 6, load: () => import('./NewsItem.vue') } satisfies Card
