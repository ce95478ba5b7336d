import { ahead } from 'kit/ahead'
import { completionProgress, getMyRankInfo, ruleDisplay } from '#api/integral'

export const firstTasks = ahead(completionProgress)
export const firstBalance = ahead(getMyRankInfo)
export const firstRules = ahead(ruleDisplay)

/** Asks for what the first page shows while its code is on the way. */
export function askAhead() {
  firstTasks.send()
  firstBalance.send()
  firstRules.send()
}
