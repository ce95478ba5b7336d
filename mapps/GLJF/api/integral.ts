import type { ApiResponse, ListResponse } from 'kit/api/responses'
import { signedRequest } from 'kit/api/signedRequest'
import type { ResultPair } from 'kit/http'

/** A task for which users earn points, each time they do it. */
export interface PointsTask {
  name: string
  /** Points per completion. */
  integral: number
  /** Points that the user has earned today with this task. */
  completed?: number
  /** How many times the user has done the task. */
  completedCount: number
  /** How many times the task can be done. */
  totalCount: number
  /** Alias of the host app's page where the user does the task. */
  channel?: string
}

/** Points earned on one day. */
export interface PointsDayCount {
  id: string | number
  /** Starts with "YYYY-MM-DD". */
  createDate: string
  integral: number
}

/** An entry of the points log: points that the user earned or spent. */
export interface PointsLog {
  /** "YYYY-MM-DD HH:mm:ss" */
  createTime?: string
  /** Name of the task that earned the points, or what they were spent on. */
  ruleName: string
  integral: number
}

// Values of `pointType`.
export const RECEIVED = '1'
export const SPENT = '2'

interface LogQuery {
  /** "YYYY-MM-DD HH:mm:ss" */
  beginTime: string
  /** "YYYY-MM-DD HH:mm:ss", exclusive. */
  endTime: string
  /** `RECEIVED` or `SPENT`. */
  pointType: string
  pageSize: number
  pageNum?: number
}

/** Sends a GET request to the points service. Any status except `successStatuses` counts as an error. */
async function get<Body extends ApiResponse>(
  path: string,
  query?: object,
  successStatuses: ApiResponse['status'][] = ['200'],
): Promise<ResultPair<Body>> {
  const result = await signedRequest.get<Body>(`/integralapi/api/integral${path}`, query)
  const [response] = result
  if (response && !successStatuses.includes(response.status)) return [undefined, response]
  return result
}

/** Returns the user's balance as `availableIntegral`. */
export const getMyRankInfo = () => get<ApiResponse & { availableIntegral?: number }>('/user/query')

/** Returns all tasks with the user's progress. */
export const completionProgress = () => get<ListResponse<PointsTask>>('/user/completionProgress')

/** Returns the rules for earning and spending points, as plain text. */
export const ruleDisplay = () => get<ApiResponse & { ruleDescribe?: string }>('/rule/display')

/** Returns the points earned on each of the last days, newest first. */
export const getIntegralCount = () =>
  get<ListResponse<PointsDayCount>>('/day/count', undefined, ['200', 200]) // its status can be a number

/** Returns the points log of a period. `navigateLastPage` is the number of its last page. */
export const getIntegralLog = (query: LogQuery) =>
  get<ListResponse<PointsLog> & { navigateLastPage?: number }>('/log/day', query)
