import { withPrefetch } from 'kit/http/withPrefetch'
import { completionProgress, getMyRankInfo, ruleDisplay } from '#api/integral'

export const tasksRequest = withPrefetch(completionProgress)
export const balanceRequest = withPrefetch(getMyRankInfo)
export const rulesRequest = withPrefetch(ruleDisplay)

/** Sends the requests of the start page while its code is still loading. */
export function prefetchStartPage() {
  tasksRequest.prefetch()
  balanceRequest.prefetch()
  rulesRequest.prefetch()
}
