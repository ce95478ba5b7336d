import { computed, getCurrentScope, ref } from 'vue'
import { confirm } from './confirm'
import { deliver, refuse, type Delivery, type Outcome } from './deliver'
import { MAYBE_DONE, NOT_DONE } from './failures'
import { useFarewell } from './frame/useFarewell'
import { isLost, type HttpFailure } from './http'
import { toast } from './toast'
import { requireUser, user } from './user'

const AGAIN = '上次提交没有收到答复，可能已经成功。是否再次提交'

export interface Submission<Told, Sender> {
  /** What people confirm before it is sent. */
  question?: string
  /** What they tap for that. */
  yes?: string
  /** Whether the question stays where nobody answered, for another try. A refusal has answered it. */
  stays?: boolean
  /** As in a delivery, for the sender as they are now. */
  send: (sender: Sender) => ReturnType<Delivery<Told>['send']>
  isTaken?: (sender: Sender, since: number) => Promise<boolean | undefined>
  /**
   * Whether a second copy would stand beside the first, and nothing can tell whether that has arrived:
   * then people are asked before they send it again.
   */
  mayDouble?: boolean
  /** Tells it from what else is sent from there, such as the words of a comment. */
  what?: unknown
  /** Says that it worked. The server may have its own words for that. */
  news?: string | ((msg?: string) => string)
  /** Says that it didn't, where the server has no words for it. */
  failure?: string | ((error: HttpFailure) => string)
  /** Shows how things are now, whatever came out. Until then no other tap counts. */
  reload?: () => unknown
  /** Whether the page is left after a success. */
  leaves?: boolean
}

interface Options<Sender> {
  /** Milliseconds for which the news is read before the page is left. */
  pause?: number
  /** Leaves it, if not for the page before. */
  leave?: () => unknown
  /**
   * Gives who sends: without it whoever is logged in, after a login if need be. Nothing ends it there; a
   * rejection is a failure.
   */
  identify?: () => Promise<Sender | undefined>
}

type Reader = NonNullable<Awaited<ReturnType<typeof requireUser>>>

/** Sends something once for each confirmation, and says how it went. */
export function useSubmission<Sender = Reader>({
  pause,
  leave,
  identify = requireUser as () => Promise<Sender | undefined>,
}: Options<Sender> = {}) {
  const scope = getCurrentScope()!
  const farewell = useFarewell(pause, leave)
  const isRunning = ref(false)
  const isSent = ref(false)
  const problem = ref('')
  /** Whether nobody has answered the last try. */
  let isOpen = false
  /** Of what a copy may have arrived that nobody can look up. */
  const uncertain = new Set<unknown>()
  const name = Symbol('submission')

  /** Sends it in the name of who tapped; gives nothing where there is nothing to tell. */
  async function attempt<Told>(
    { send, isTaken, mayDouble, what, failure = NOT_DONE }: Submission<Told, Sender>,
    person?: string,
  ): Promise<Outcome<Told> | undefined> {
    const wordsFor = (error: HttpFailure) =>
      typeof failure === 'string' ? failure : failure(error)
    let sender: Sender | undefined
    try {
      sender = await identify()
    } catch {
      return [undefined, { msg: wordsFor({}) }]
    }
    if (person && person !== user.value.id) return refuse('登录账号已切换，请重新操作')
    if (!sender) return
    const result = await deliver<Told>(name, {
      send: () => send(sender),
      isTaken: isTaken && ((since) => isTaken(sender, since)),
    })
    const error = result?.[1]
    if (!error) return result
    if (mayDouble && isLost(error)) uncertain.add(what)
    const text = uncertain.has(what) && !error.response ? MAYBE_DONE : wordsFor(error)
    return [undefined, { ...error, msg: error.msg || text }]
  }

  async function run<Told>(submission: Submission<Told, Sender>, person?: string) {
    const { news = '', reload, leaves } = submission
    isRunning.value = true
    problem.value = ''
    const [told, error] = (await attempt(submission, person)) ?? []
    problem.value = error?.msg ?? ''
    isOpen = isLost(error)
    if (told) uncertain.delete(submission.what)

    const { msg } = Object(told) as HttpFailure
    const text = told ? (typeof news === 'string' ? news : news(msg)) : problem.value
    if (told && leaves && scope.active) {
      isSent.value = true
      farewell(text)
      return true
    }
    if (text) toast(text) // also to who has left the page
    if (!scope.active) return !!told
    await reload?.()
    isRunning.value = false
    return !!told
  }

  /** Tells whether it has arrived. */
  async function submit<Told>(submission: Submission<Told, Sender>): Promise<boolean> {
    if (isRunning.value) return false
    const { yes, stays } = submission
    const question = uncertain.has(submission.what) ? AGAIN : submission.question
    const person = user.value.id
    const send = () => run(submission, person)
    if (!question) return send()
    const holds = () => user.value.id === person
    if (!stays) return (await confirm(question, { yes, holds })) && scope.active && send()
    let isDone = false
    const work = async () => (isDone = await send()) || !isOpen
    await confirm(question, { yes, holds, work })
    return isDone
  }

  return {
    /** From the confirmation until people are told what came of it, or the page shows it. */
    isBusy: computed(() => isRunning.value && !isSent.value),
    /** Whether it worked and the page is about to be left: nothing that was written can be lost. */
    isSent,
    /** Why the last try failed. */
    problem,
    submit,
  }
}
