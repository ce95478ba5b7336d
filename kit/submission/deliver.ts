import { listOf, type ListResponse } from '../api/responses'
import { isOutcomeUnknown, type HttpError, type ResultPair } from '../http'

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
   */
  wasReceived?: () => Promise<boolean | undefined>
  /** Use this instead of `wasReceived` if the server lists the records that users send. */
  listCheck?: ListCheck
}

/**
 * Finds out whether a record has arrived, by comparing a list on the server with the same list before the first
 * attempt. Create it with `checkList`.
 */
export interface ListCheck {
  /** Loads the ids of the rows. */
  loadIds: () => Promise<ResultPair<unknown[]>>
  /** Whether there is a matching row whose id isn't in `earlierIds`. `undefined` if a request fails. */
  hasNewMatch: (earlierIds: unknown[]) => Promise<boolean | undefined>
}

/** A row of a list. Some APIs have the id under the second name, in some of the rows. */
interface Identified {
  id?: unknown
  contentId?: unknown
}

const idOf = ({ id, contentId }: Identified) => id ?? contentId

/**
 * Creates a `ListCheck`.
 *
 * @param fetchList fetches the page with the newest rows
 * @param isMatch compares a row with what was sent. It may load details that the row lacks, and returns
 * `undefined` if that fails.
 *
 * @example
 * const listCheck = checkList(
 *   () => getOwnComments({ pageNum: 1, pageSize: 10 }),
 *   (comment) => comment.postId === post.id && comment.text === text,
 * )
 */
export function checkList<Row extends Identified>(
  fetchList: () => Promise<ResultPair<ListResponse<Row>>>,
  isMatch: (row: Row) => boolean | Promise<boolean | undefined>,
): ListCheck {
  return {
    async loadIds() {
      const request = fetchList()
      const [, error] = await request
      return error ? [undefined, error] : [(await listOf(request))!.map(idOf), undefined]
    },
    async hasNewMatch(earlierIds) {
      const rows = await listOf(fetchList())
      for (const row of rows ?? []) {
        const isFound = !earlierIds.includes(idOf(row)) && (await isMatch(row))
        if (isFound !== false) return isFound
      }
      return rows && false
    },
  }
}

/**
 * Returns the result of a request that the page didn't send because it found an error itself, e.g. invalid
 * input. Like a rejection by the server, it has a `status`, so it isn't taken for a lost response.
 */
export const errorResult = (msg: string): [undefined, HttpError] => [undefined, { status: '', msg }]

/** Milliseconds for which a request waits until the ids for its `ListCheck` have loaded. */
const MAX_WAIT = 1000

/**
 * Requests that may have arrived although they failed, by the `key` of `deliver`. The values are the ids that a
 * `ListCheck` has loaded before the first attempt; without a `ListCheck` they are empty.
 */
const failedRequests = new Map<unknown, unknown[]>()

/**
 * Sends a request. If the response to an earlier attempt was lost, asks the server first whether that attempt
 * arrived, so that the server doesn't get the request twice. If there is no way to find out, a retry may create
 * a duplicate.
 *
 * @param key identifies the request, e.g. `delete 17`. Pass the same key for a retry.
 * @returns `undefined` if `send` returned `undefined`
 */
export async function deliver<Data>(
  key: unknown,
  { send, wasReceived, listCheck }: Delivery<Data>,
): Promise<DeliveryResult<Data> | undefined> {
  const succeed = (result: DeliveryResult<Data> = [{}, undefined]) => {
    failedRequests.delete(key)
    return result
  }

  /** Whether an earlier attempt arrived. `false` if there is no way to find out. */
  const askServer = async (earlierIds: unknown[]) =>
    listCheck?.hasNewMatch(earlierIds) ?? wasReceived?.() ?? false

  const idsOfFailedRequest = failedRequests.get(key)
  if (idsOfFailedRequest) {
    const isReceived = await askServer(idsOfFailedRequest)
    if (isReceived === undefined) return [undefined, {}]
    if (isReceived) return succeed()
  }

  const idsRequest = idsOfFailedRequest ? undefined : listCheck?.loadIds()
  if (idsRequest) {
    const timeout = new Promise<undefined>((resolve) => setTimeout(resolve, MAX_WAIT))
    const [, error] = (await Promise.race([idsRequest, timeout])) ?? []
    if (error?.isNetworkError) return [undefined, error] // the phone is offline, so don't send anything
  }
  const result = await send()
  if (result?.[0]) return succeed(result)
  if (!isOutcomeUnknown(result?.[1])) return result
  // If the list has failed, all its rows will count as new: a wrong match is better than a duplicate.
  const earlierIds = idsOfFailedRequest ?? (await idsRequest)?.[0] ?? []
  failedRequests.set(key, earlierIds)
  return (await askServer(earlierIds)) ? succeed() : result
}
