import { ahead } from 'kit/http/prefetch'
import { completionProgress, getMyRankInfo, ruleDisplay } from '#api/integral'

export const tasksPrefetch = ahead(completionProgress)
export const balancePrefetch = ahead(getMyRankInfo)
export const rulesPrefetch = ahead(ruleDisplay)

/** Sends the start page's requests while its code is still loading. */
export function prefetchTasksPage() {
  tasksPrefetch.send()
  balancePrefetch.send()
  rulesPrefetch.send()
}
