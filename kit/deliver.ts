import type { ListAnswer } from './answer'
import { dateOf, type Time } from './format'
import { isLost, type HttpFailure, type ResultPair } from './http'

/** What an answer told; nothing of it where the answer was lost and the thing has arrived all the same. */
export type Outcome<Told> = ResultPair<Partial<Told>>

export interface Delivery<Told> {
  /**
   * Sends it. Never throws: `refuse` says what the page finds in the way. Gives nothing when there is no
   * need any more.
   */
  send: () => Promise<ResultPair<Told> | undefined>
  /**
   * Whether the server has taken it, which is asked when its answer was lost, and before it is sent
   * again. Gives nothing when that can't be had. Left out where nothing can tell.
   *
   * @param since when it was first sent
   */
  isTaken?: (since: number) => Promise<boolean | undefined>
}

/** An end for a reason that the page knows by itself. */
export const refuse = (msg: string): [undefined, HttpFailure] => [undefined, { status: '', msg }]

/** When things were first sent whose answers are lost, by their names. */
const lost = new Map<unknown, number>()

/**
 * Sends something so that no second copy of it arrives.
 *
 * @param name tells it from all else that is sent, such as a comment's place and words
 */
export async function deliver<Told>(
  name: unknown,
  { send, isTaken }: Delivery<Told>,
): Promise<Outcome<Told> | undefined> {
  const arrived = (outcome: Outcome<Told> = [{}, undefined]) => {
    lost.delete(name)
    return outcome
  }

  const former = lost.get(name)
  if (former && isTaken) {
    const isThere = await isTaken(former)
    if (isThere === undefined) return [undefined, {}]
    if (isThere) return arrived()
  }

  const since = former ?? Date.now()
  const result = await send()
  if (result?.[0]) return arrived(result)
  if (!isLost(result?.[1])) return result
  lost.set(name, since)
  return (await isTaken?.(since)) ? arrived() : result
}

/** By how much phones and servers may disagree on the time. */
const TOLERANCE = 2 * 60_000

/** Lists have one of several names for when something was made. */
interface Made {
  createTime?: Time
  createtime?: Time
  submitTime?: Time
}

const madeAt = ({ createTime, createtime, submitTime }: Made) =>
  dateOf(createTime ?? createtime ?? submitTime)

/**
 * Whether somebody's own list, the newest first, has what was sent. Nothing when it can't be had.
 *
 * @param isIt may have to ask for more than the row says, and gives nothing when that can't be had
 */
export async function isListed<Row extends object>(
  list: Promise<ResultPair<ListAnswer<Row>>>,
  isIt: (row: Row) => boolean | Promise<boolean | undefined>,
  since: number,
  timeOf: (row: Row) => Date = madeAt,
) {
  const [answer] = await list
  const rows = answer?.results ?? answer?.list
  if (!rows) return
  for (const row of rows) {
    const isSent = timeOf(row).getTime() > since - TOLERANCE && (await isIt(row))
    if (isSent !== false) return isSent
  }
  return false
}
