import type { ListResponse } from '../api/responses'
import { isOutcomeUnknown, type HttpError, type ResultPair } from '../http'
import { parseDate, type Time } from '../utils/format'

/** The server's response; `{}` if it was lost but the request turned out to have arrived. */
export type DeliveryResult<Data> = ResultPair<Partial<Data>>

export interface Delivery<Data> {
  /**
   * Sends the request. Must not throw: return `errorResult(message)` for an error that the page finds
   * itself, and `undefined` if there is nothing to send any more.
   */
  send: () => Promise<ResultPair<Data> | undefined>
  /**
   * Asks the server whether an earlier attempt arrived. Called when its response was lost and before a
   * retry. `undefined` means that this is unknown. Leave it out if the server can't be asked.
   *
   * @param since time of the first attempt
   */
  wasReceived?: (since: number) => Promise<boolean | undefined>
}

/** Returns the result of a request that the page itself rejects, e.g. because of invalid input. */
export const errorResult = (msg: string): [undefined, HttpError] => [undefined, { status: '', msg }]

/** Times of the first attempts of all requests whose response was lost, by their keys. */
const firstAttempts = new Map<unknown, number>()

/**
 * Sends a request. If the response to an earlier attempt was lost, `wasReceived` is asked first, so that the
 * server doesn't get it twice. Without `wasReceived`, a retry may create a duplicate.
 *
 * @param key identifies the request, e.g. by a comment's post and text
 */
export async function deliver<Data>(
  key: unknown,
  { send, wasReceived }: Delivery<Data>,
): Promise<DeliveryResult<Data> | undefined> {
  const succeed = (result: DeliveryResult<Data> = [{}, undefined]) => {
    firstAttempts.delete(key)
    return result
  }

  const earlier = firstAttempts.get(key)
  if (earlier && wasReceived) {
    const isReceived = await wasReceived(earlier)
    if (isReceived === undefined) return [undefined, {}]
    if (isReceived) return succeed()
  }

  const since = earlier ?? Date.now()
  const result = await send()
  if (result?.[0]) return succeed(result)
  if (!isOutcomeUnknown(result?.[1])) return result
  firstAttempts.set(key, since)
  return (await wasReceived?.(since)) ? succeed() : result
}

/** Milliseconds by which the clocks of phones and servers may differ. */
const CLOCK_TOLERANCE = 2 * 60_000

/** The creation time has one of these names, depending on the API. */
interface CreationTime {
  createTime?: Time
  createtime?: Time
  submitTime?: Time
}

const creationDateOf = ({ createTime, createtime, submitTime }: CreationTime) =>
  parseDate(createTime ?? createtime ?? submitTime)

/**
 * Returns whether the user's own list, newest first, has a row that was created after `since` and matches.
 * `undefined` if that is unknown because a request failed. Use it to implement `wasReceived`.
 *
 * @param matches may send a request for details that the row lacks; `undefined` if that fails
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
