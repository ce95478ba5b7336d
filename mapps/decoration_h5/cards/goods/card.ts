import type { Card } from '#cards'

export default { type: 1, load: () => import('./GoodsBox.vue') } satisfies Card
