import type { ListResponse } from '../api/responses'
import { isOutcomeUnknown, type HttpError, type ResultPair } from '../http'
import { parseDate, type Time } from '../utils/format'

/** Like `ResultPair`, but the response is `{}` if it was lost although the request has arrived. */
export type DeliveryResult<Data> = ResultPair<Partial<Data>>

export interface Delivery<Data> {
  /**
   * Sends the request. Must not throw. Return `errorResult(message)` for an error that the page finds
   * itself, and `undefined` to cancel without a message.
   */
  send: () => Promise<ResultPair<Data> | undefined>
  /**
   * Asks the server whether an earlier attempt arrived. Called when its response was lost, and again before a
   * retry. Return `undefined` if that can't be found out: then the retry isn't sent. Leave the callback out
   * if the server has no API for it.
   *
   * @param since time of the first attempt
   */
  wasReceived?: (since: number) => Promise<boolean | undefined>
}

/**
 * Returns the result of a request that the page didn't send because it found an error itself, e.g. invalid
 * input. Like a rejection by the server, it has a `status`, so it isn't taken for a lost response.
 */
export const errorResult = (msg: string): [undefined, HttpError] => [undefined, { status: '', msg }]

/** Times of the first attempts of requests whose response was lost, by the `key` of `deliver`. */
const firstAttempts = new Map<unknown, number>()

/**
 * Sends a request. If the response to an earlier attempt was lost, calls `wasReceived` first, so that the
 * server doesn't get the request twice. Without `wasReceived`, a retry may create a duplicate.
 *
 * @param key identifies the request, e.g. `delete 17`. Pass the same key for a retry.
 * @returns `undefined` if `send` returned `undefined`
 */
export async function deliver<Data>(
  key: unknown,
  { send, wasReceived }: Delivery<Data>,
): Promise<DeliveryResult<Data> | undefined> {
  const succeed = (result: DeliveryResult<Data> = [{}, undefined]) => {
    firstAttempts.delete(key)
    return result
  }

  const firstAttempt = firstAttempts.get(key)
  if (firstAttempt && wasReceived) {
    const isReceived = await wasReceived(firstAttempt)
    if (isReceived === undefined) return [undefined, {}]
    if (isReceived) return succeed()
  }

  const since = firstAttempt ?? Date.now()
  const result = await send()
  if (result?.[0]) return succeed(result)
  if (!isOutcomeUnknown(result?.[1])) return result
  firstAttempts.set(key, since)
  return (await wasReceived?.(since)) ? succeed() : result
}

/** Milliseconds by which the clocks of phones and servers may differ. */
const CLOCK_TOLERANCE = 2 * 60_000

/** A record's creation time has one of these names, depending on the API. */
interface CreationTime {
  createTime?: Time
  createtime?: Time
  submitTime?: Time
}

const creationDateOf = ({ createTime, createtime, submitTime }: CreationTime) =>
  parseDate(createTime ?? createtime ?? submitTime)

/**
 * Helps to implement `wasReceived`: looks for the new record in a list.
 *
 * @param list the page with the newest rows
 * @param matches compares a row with what was sent. It may load details that the row lacks, and returns
 * `undefined` if that fails.
 * @param since time of the first attempt; older rows are ignored
 * @returns whether there is such a row; `undefined` if a request failed
 */
export async function hasRecentRow<Row extends object>(
  list: Promise<ResultPair<ListResponse<Row>>>,
  matches: (row: Row) => boolean | Promise<boolean | undefined>,
  since: number,
  getDate: (row: Row) => Date = creationDateOf,
) {
  const [response] = await list
  const rows = response?.results ?? response?.list
  if (!rows) return
  for (const row of rows) {
    const isMatch = getDate(row).getTime() > since - CLOCK_TOLERANCE && (await matches(row))
    if (isMatch !== false) return isMatch
  }
  return false
}
