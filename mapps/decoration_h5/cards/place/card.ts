import type { Card } from '#cards'

export default { type: 5, load: () => import('./LifeCircleItem.vue') } satisfies Card
