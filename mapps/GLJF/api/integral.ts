import type { ApiResponse, ListResponse } from 'kit/api/responses'
import { signedRequest } from 'kit/api/signedRequest'
import type { ResultPair } from 'kit/http'

/** A task that earns points. */
export interface PointsTask {
  name: string
  /** Points per completion. */
  integral: number
  /** Points earned with it today. */
  completed?: number
  completedCount: number
  totalCount: number
  /** Alias of the host page on which the user does the task. */
  channel?: string
}

/** Points earned on one day. */
export interface PointsDayCount {
  id: string | number
  /** Starts with "YYYY-MM-DD". */
  createDate: string
  integral: number
}

/** A change of the balance. */
export interface PointsLog {
  /** "YYYY-MM-DD HH:mm:ss" */
  createTime?: string
  ruleName: string
  integral: number
}

/** Values of `LogQuery.pointType`. */
export const RECEIVED = '1'
export const SPENT = '2'

interface LogQuery {
  /** "YYYY-MM-DD HH:mm:ss" */
  beginTime: string
  /** Exclusive. */
  endTime: string
  pointType: string
  pageSize: number
  pageNum?: number
}

/**
 * Sends a GET request. Any status other than `successes` is an error. The status of a success is the string '200',
 * except for `/day/count`, which also uses the number.
 */
async function get<Body extends ApiResponse>(
  path: string,
  query?: object,
  successes: ApiResponse['status'][] = ['200'],
): Promise<ResultPair<Body>> {
  const result = await signedRequest.get<Body>(`/integralapi/api/integral${path}`, query)
  const [answer] = result
  return !answer || successes.includes(answer.status) ? result : [undefined, answer]
}

export const getMyRankInfo = () => get<ApiResponse & { availableIntegral?: number }>('/user/query')

/** Returns all tasks with the user's progress today. */
export const completionProgress = () => get<ListResponse<PointsTask>>('/user/completionProgress')

/** Returns the rules as plain text. */
export const ruleDisplay = () => get<ApiResponse & { ruleDescribe?: string }>('/rule/display')

/** Returns the points earned on each of the last days, newest first. */
export const getIntegralCount = () =>
  get<ListResponse<PointsDayCount>>('/day/count', undefined, ['200', 200])

export const getIntegralLog = (query: LogQuery) =>
  get<ListResponse<PointsLog> & { navigateLastPage?: number }>('/log/day', query)
