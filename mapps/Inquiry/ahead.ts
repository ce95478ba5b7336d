import { withPrefetch } from 'kit/http/withPrefetch'
import type { preloadStartPage } from 'kit/pages/preloadStartPage'
import { getLatestIssue, questionDetails } from '#api/questions'
import { HOME } from '#routes'

/** What the two pages begin with where most people enter. */
export const latestQuestions = withPrefetch(getLatestIssue)
export const openedQuestion = withPrefetch(questionDetails)

/** Asks for it while the code of the page is on the way. */
export function askAhead({ path, query }: ReturnType<typeof preloadStartPage>) {
  if (path === HOME) {
    const all = { businessType: 1, industryList: '', regionalList: '', byMe: false } as const
    latestQuestions.prefetch({ ...all, pageNum: 1, pageSize: 10 })
  } else if (/^\/pages\/qaDetail\/qaDetail$/i.test(path) && query.id) {
    openedQuestion.prefetch(query.id)
  }
}
