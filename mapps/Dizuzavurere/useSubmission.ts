import { getCurrentScope, ref } from 'vue'
import { confirm } from 'kit/confirm'
import { useFarewell } from 'kit/frame/useFarewell'
import type { HttpFailure, ResultPair } from 'kit/http'
import { toast } from 'kit/toast'
import { user } from 'kit/user'
import type { Answer, ListAnswer } from '#api/answer'
import { followIdentity } from '#identity'
import { readTime } from '#times'
import { readViewer, type Viewer } from '#useViewer'

type Result = ResultPair<Answer>

export interface Submission {
  /** What people confirm before it is sent. */
  question?: string
  /** What they tap for that. */
  yes?: string
  /** Whether the question stays after a failure, for another try. */
  stays?: boolean
  /**
   * Sends it for the viewer as they are now. Never throws: `refuse` says what the page finds in the way.
   * Gives nothing when there is no need any more.
   */
  send: (viewer: Viewer) => Promise<Result | undefined>
  /**
   * Whether the platform has taken it, which is asked when its answer was lost, and before it is sent
   * again. Gives nothing when that can't be had. Left out where nothing can tell.
   *
   * @param since when it was first sent
   */
  isTaken?: (viewer: Viewer, since: number) => Promise<boolean | undefined>
  /** Says that it worked. The platform may have its own words for that. */
  news: string | ((msg?: string) => string)
  /** Says that it didn't, where the platform has no words for it. */
  failure: string
  /** Shows how things are now, whatever came out. Until then no other tap counts. */
  reload?: () => unknown
  /** Whether the page is left after a success. */
  leaves?: boolean
}

/** A submission's end for a reason that the page knows by itself. */
export const refuse = (msg: string): [undefined, HttpFailure] => [undefined, { status: '', msg }]

/** What the platform refused, it has not done; of all other failures nobody knows. */
const isLost = (error?: HttpFailure) => !!error && error.status === undefined

/**
 * Sends something once for each confirmation, and says how it went.
 *
 * @param pause milliseconds for which the news is read before the page is left
 */
export function useSubmission(pause?: number) {
  followIdentity()
  const scope = getCurrentScope()!
  const farewell = useFarewell(pause)
  const isBusy = ref(false)
  const isSent = ref(false)
  const problem = ref('')
  /** When that was first sent whose answer is lost. */
  let lostSince = 0

  async function attempt(
    { send, isTaken }: Submission,
    viewer: Viewer,
  ): Promise<Result | undefined> {
    if (lostSince && isTaken) {
      const taken = await isTaken(viewer, lostSince)
      if (taken === undefined) return [undefined, {}]
      if (taken) return [{}, undefined]
    }
    const start = Date.now()
    const result = await send(viewer)
    if (!isLost(result?.[1])) return result
    lostSince ||= start
    return (await isTaken?.(viewer, lostSince)) ? [{}, undefined] : result
  }

  /** Tells whether there is nothing more to do. */
  async function run(submission: Submission, person?: string) {
    const { news, failure, reload, leaves } = submission
    isBusy.value = true
    problem.value = ''
    const viewer = await readViewer()
    const isSame = person === user.value.id
    const [answer, error] = (viewer && isSame && (await attempt(submission, viewer))) || []
    if (answer) lostSince = 0
    else if (!isSame) problem.value = '登录账号已切换，请重新操作'
    else if (error || !viewer) problem.value = error?.msg || failure
    if (!scope.active) return true

    const text = typeof news === 'string' ? news : news(answer?.msg)
    if (answer && leaves) {
      isSent.value = true
      farewell(text)
      return true
    }
    toast(answer ? text : problem.value)
    await reload?.()
    isBusy.value = false
    return !problem.value || !isSame
  }

  async function submit(submission: Submission) {
    if (isBusy.value) return
    const { question, yes, stays } = submission
    const person = user.value.id
    const send = () => run(submission, person)
    if (!question) return void (await send())
    const holds = () => user.value.id === person
    const isAgreed = await confirm(question, { yes, holds, work: stays ? send : undefined })
    if (isAgreed && !stays && scope.active) await send()
  }

  return {
    /** From the confirmation until the page shows what came of it, or is left. */
    isBusy,
    /** Whether it worked and the page is about to be left: nothing that was written can be lost. */
    isSent,
    /** Why the last try failed. */
    problem,
    submit,
  }
}

/** By how much phones and the platform may disagree on the time. */
const TOLERANCE = 2 * 60_000

/** Lists have one of two names for when something was made. */
interface Made {
  createTime?: string
  createtime?: string
}

/**
 * Whether somebody's own list, the newest first, has what was sent.
 *
 * @param isIt may have to ask for more than the row says, and gives nothing when that can't be had
 */
export async function isListed<Row extends Made>(
  list: Promise<ResultPair<ListAnswer<Row>>>,
  isIt: (row: Row) => boolean | Promise<boolean | undefined>,
  since: number,
) {
  const [answer] = await list
  if (!answer?.list) return
  for (const row of answer.list) {
    const time = readTime(row.createTime ?? row.createtime).getTime()
    const isSent = time > since - TOLERANCE && (await isIt(row))
    if (isSent !== false) return isSent
  }
  return false
}

/** The same for what is known by its title. */
export const isPublished = (
  list: Promise<ResultPair<ListAnswer<Made & { title?: string }>>>,
  title: string,
  since: number,
) => isListed(list, (row) => row.title === title, since)
