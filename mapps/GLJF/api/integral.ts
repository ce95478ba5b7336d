import type { Answer, ListAnswer } from 'kit/answer'
import type { ResultPair } from 'kit/http'
import { signedRequest } from 'kit/signedRequest'

/** What earns points. */
export interface PointsTask {
  name: string
  /** Points each time. */
  integral: number
  /** Points that it has brought today. */
  completed?: number
  completedCount: number
  totalCount: number
  /** Alias of the host page where it is done. */
  channel?: string
}

/** What a day brought. */
export interface PointsDayCount {
  id: string | number
  /** Begins "YYYY-MM-DD". */
  createDate: string
  integral: number
}

/** A booking. */
export interface PointsLog {
  /** "YYYY-MM-DD HH:mm:ss" */
  createTime?: string
  ruleName: string
  integral: number
}

/** Kinds of bookings. */
export const RECEIVED = '1'
export const SPENT = '2'

interface LogQuery {
  /** "YYYY-MM-DD HH:mm:ss" */
  beginTime: string
  /** The first moment that no longer counts. */
  endTime: string
  pointType: string
  pageSize: number
  pageNum?: number
}

/** Success is the text "200"; only the count of the days says it as a number, too. */
async function ask<Body extends Answer>(
  path: string,
  query?: object,
  successes: Answer['status'][] = ['200'],
): Promise<ResultPair<Body>> {
  const result = await signedRequest.get<Body>(`/integralapi/api/integral${path}`, query)
  const [answer] = result
  return !answer || successes.includes(answer.status) ? result : [undefined, answer]
}

/** The balance. */
export const getMyRankInfo = () => ask<Answer & { availableIntegral?: number }>('/user/query')

/** The tasks, and how far the user has come today. */
export const completionProgress = () => ask<ListAnswer<PointsTask>>('/user/completionProgress')

/** The rules, as plain text. */
export const ruleDisplay = () => ask<Answer & { ruleDescribe?: string }>('/rule/display')

/** The last days' totals, newest first. */
export const getIntegralCount = () =>
  ask<ListAnswer<PointsDayCount>>('/day/count', undefined, ['200', 200])

export const getIntegralLog = (query: LogQuery) =>
  ask<ListAnswer<PointsLog> & { navigateLastPage?: number }>('/log/day', query)
