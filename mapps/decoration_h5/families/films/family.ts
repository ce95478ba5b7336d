/*
 * Registers the film blocks by their codes, each with a component that is imported on demand and
 * its height.
 */
import type { Family } from '#registry'

export default {
  type: 5,
  blocks: {
    501: {
      load: () => import('./VideoList.vue'),
      height: ({ videoType }) => (videoType === 1 ? 330 : 542),
    },
    502: { load: () => import('./LiveList.vue'), height: 300 },
  },
} satisfies Family
