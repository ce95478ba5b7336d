import { completionProgress, getMyRankInfo, ruleDisplay } from '#api/integral'

const ask = () => ({ tasks: completionProgress(), balance: getMyRankInfo(), rules: ruleDisplay() })

let ahead: ReturnType<typeof ask> | undefined

/** Asks for the first page's data before the code that shows it has arrived. */
export const loadAhead = () => void (ahead = ask())

/** The tasks, the balance and the rules, each by a promise of its own. */
export function loadPoints() {
  const answers = ahead ?? ask()
  ahead = undefined
  return answers
}
