/*
 * Registers the news blocks by their codes, with components imported on demand and a height for
 * each.
 */
import type { Family } from '#registry'

export default {
  type: 6,
  blocks: {
    601: { load: () => import('./NewsRecommend.vue'), height: 290 },
    602: { load: () => import('./NewsScroll.vue'), height: 88 },
    603: { load: () => import('./ChannelArticleList.vue'), height: 1000 },
    604: {
      load: () => import('./NewsContent.vue'),
      // Grows with the number of articles. A missing or zero count is taken as 3, which gives 90 +
      // 216 × 3 = 738.
      height: ({ totalNum }) => 90 + 216 * (totalNum || 3),
    },
  },
} satisfies Family
