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

interface Listed<Row> {
  list?: Row[]
  navigateLastPage?: number
}

/** Gives what the server answers, or nothing where it has failed. */
async function ask<Body>(path: string, query?: object, successes: unknown[] = ['200']) {
  const [body] = await signedRequest.get<Body & { status?: unknown }>(
    `/integralapi/api/integral${path}`,
    query,
  )
  if (successes.includes(body?.status)) return body
}

/** The balance. */
export const getMyRankInfo = () => ask<{ availableIntegral?: number }>('/user/query')

/** The tasks, and how far the user has come today. */
export const completionProgress = () => ask<Listed<PointsTask>>('/user/completionProgress')

/** The rules, as plain text. */
export const ruleDisplay = () => ask<{ ruleDescribe?: string }>('/rule/display')

/** The last days' totals, newest first. */
export const getIntegralCount = () =>
  ask<Listed<PointsDayCount>>('/day/count', undefined, ['200', 200])

export const getIntegralLog = (query: LogQuery) => ask<Listed<PointsLog>>('/log/day', query)
