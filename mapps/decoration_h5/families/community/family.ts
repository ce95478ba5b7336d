/*
 * Maps block numbers to components imported on demand, each with a height and handed nothing of
 * its record but pageType.
 */
import type { ComponentRecord } from '#assembly'
import type { Family } from '#registry'

const props = ({ pageType }: ComponentRecord) => ({ pageType })

/** Circles, topics and posts of the community. */
export default {
  type: 4,
  blocks: {
    401: { load: () => import('./InterestCircle.vue'), height: 290, props },
    402: { load: () => import('./HotTopic.vue'), height: 670, props },
    403: { load: () => import('./InformationFlow.vue'), height: 1200, props },
  },
} satisfies Family
