import { ahead } from 'kit/http/prefetch'
import type { loadRoute } from 'kit/pages/loadRoute'
import { getLatestIssue, questionDetails } from '#api/questions'
import { HOME } from '#routes'

/** What the two pages begin with where most people enter. */
export const latestQuestions = ahead(getLatestIssue)
export const openedQuestion = ahead(questionDetails)

/** Asks for it while the code of the page is on the way. */
export function askAhead({ path, query }: ReturnType<typeof loadRoute>) {
  if (path === HOME) {
    const all = { businessType: 1, industryList: '', regionalList: '', byMe: false } as const
    latestQuestions.send({ ...all, pageNum: 1, pageSize: 10 })
  } else if (/^\/pages\/qaDetail\/qaDetail$/i.test(path) && query.id) openedQuestion.send(query.id)
}
