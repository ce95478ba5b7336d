import { computed, getCurrentScope, ref } from 'vue'
import { isOutcomeUnknown, type HttpError } from '../http'
import { OUTCOME_UNKNOWN, ACTION_FAILED } from '../http/errorMessages'
import { confirm } from '../overlays/confirm'
import { toast } from '../ui/toast'
import { requireUser, user } from '../user'
import { deliver, errorResult, type Delivery, type DeliveryResult, type ListCheck } from './deliver'
import { useToastAndLeave } from './useToastAndLeave'

const CONFIRM_RETRY = '上次提交没有收到答复，可能已经成功。是否再次提交'

export interface Submission<Data, Sender> {
  /** Text of a confirmation dialog. Without it, the request is sent at once. */
  confirmMessage?: string
  /** Label of the dialog's confirm button. */
  confirmText?: string
  /** Keeps the dialog open while sending, and after a lost response, so that the user can retry. */
  keepDialogOpen?: boolean
  /** Sends the request. Must not throw. Return `undefined` to cancel without a message. */
  send: (sender: Sender) => ReturnType<Delivery<Data>['send']>
  /**
   * Asks the server whether an earlier attempt arrived. Called when its response was lost, and again before a
   * retry. Return `undefined` if that can't be found out: then the retry isn't sent.
   */
  wasReceived?: (sender: Sender) => Promise<boolean | undefined>
  /** Use this instead of `wasReceived` if the server lists the records that users send. See `checkList`. */
  listCheck?: (sender: Sender) => ListCheck
  /**
   * Asks the user before a retry that may create a duplicate. Set it where neither `wasReceived` nor
   * `listCheck` can be implemented.
   */
  warnBeforeRetry?: boolean
  /**
   * Identifies the content, e.g. the text of a comment. `warnBeforeRetry` asks the user only if the same
   * content is sent again. Without a key, all content counts as the same.
   */
  contentKey?: unknown
  /** Toast after a success. The function gets the server's message. */
  successMessage?: string | ((serverMessage?: string) => string)
  /**
   * Toast after an error for which the server sent no message. With `warnBeforeRetry`, users see another
   * message if there was no response at all.
   */
  errorMessage?: string | ((error: HttpError) => string)
  /**
   * Runs after every attempt, e.g. to load the new state, unless the page is left. `isSubmitting` stays
   * true until it resolves.
   */
  onSettled?: () => unknown
  /** Leaves the page after a success. */
  leaveOnSuccess?: boolean
}

interface SubmissionOptions<Sender> {
  /** Milliseconds for which the success message is shown before the page is left. */
  leaveDelay?: number
  /** Leaves the page. By default, goes back one page, or closes the window on its first page. */
  onLeave?: () => unknown
  /**
   * Returns the sender of the request, which `send` gets as its argument. By default, this is the logged-in
   * user, and guests are asked to log in. A result of `undefined` cancels without a message. If the promise
   * rejects, `errorMessage` is shown.
   */
  getSender?: () => Promise<Sender | undefined>
}

type LoggedInUser = NonNullable<Awaited<ReturnType<typeof requireUser>>>

/**
 * Sends a form or an action and shows the result in a toast. While it is being sent, further calls of
 * `submit` are ignored.
 *
 * @example
 * const { isSubmitting, submit } = useSubmission()
 * const publish = () =>
 *   submit({ send: () => addPost(draft), successMessage: '发布成功', leaveOnSuccess: true })
 */
export function useSubmission<Sender = LoggedInUser>({
  leaveDelay,
  onLeave,
  getSender = requireUser as () => Promise<Sender | undefined>,
}: SubmissionOptions<Sender> = {}) {
  const scope = getCurrentScope()!
  const toastAndLeave = useToastAndLeave(leaveDelay, onLeave)
  const isRunning = ref(false)
  const isDone = ref(false)
  const errorText = ref('')
  let wasResponseLost = false
  /** Content keys of requests that may have arrived although they failed. Only with `warnBeforeRetry`. */
  const possiblySent = new Set<unknown>()
  const deliveryKey = Symbol('submission')

  /** Sends the request. Returns `undefined` if the submission was cancelled. */
  async function attempt<Data>(
    submission: Submission<Data, Sender>,
    userId?: string,
  ): Promise<DeliveryResult<Data> | undefined> {
    const {
      send,
      wasReceived,
      listCheck,
      warnBeforeRetry,
      contentKey,
      errorMessage = ACTION_FAILED,
    } = submission
    const messageFor = (error: HttpError) =>
      typeof errorMessage === 'string' ? errorMessage : errorMessage(error)
    let sender: Sender | undefined
    try {
      sender = await getSender()
    } catch {
      return [undefined, { msg: messageFor({}) }]
    }
    if (userId && userId !== user.value.id) return errorResult('登录账号已切换，请重新操作')
    if (!sender) return
    const result = await deliver<Data>(deliveryKey, {
      send: () => send(sender),
      wasReceived: wasReceived && (() => wasReceived(sender)),
      listCheck: listCheck?.(sender),
    })
    const error = result?.[1]
    if (!error) return result
    if (warnBeforeRetry && isOutcomeUnknown(error)) possiblySent.add(contentKey)
    const message =
      possiblySent.has(contentKey) && !error.response ? OUTCOME_UNKNOWN : messageFor(error)
    return [undefined, { ...error, msg: error.msg || message }]
  }

  async function run<Data>(submission: Submission<Data, Sender>, userId?: string) {
    const { successMessage = '', onSettled, leaveOnSuccess } = submission
    isRunning.value = true
    errorText.value = ''
    const [response, error] = (await attempt(submission, userId)) ?? []
    errorText.value = error?.msg ?? ''
    wasResponseLost = isOutcomeUnknown(error)

    let message = errorText.value
    if (response) {
      possiblySent.delete(submission.contentKey)
      const { msg } = response as HttpError
      message = typeof successMessage === 'string' ? successMessage : successMessage(msg)
    }
    if (response && leaveOnSuccess && scope.active) {
      isDone.value = true
      toastAndLeave(message)
      return true
    }
    if (message) toast(message) // also if the user has left the page
    if (!scope.active) return !!response
    await onSettled?.()
    isRunning.value = false
    return !!response
  }

  async function submit<Data>(submission: Submission<Data, Sender>): Promise<boolean> {
    if (isRunning.value) return false
    const { confirmText, keepDialogOpen, contentKey } = submission
    const message = possiblySent.has(contentKey) ? CONFIRM_RETRY : submission.confirmMessage
    const userId = user.value.id
    const send = () => run(submission, userId)
    if (!message) return send()
    const isStillValid = () => user.value.id === userId
    if (!keepDialogOpen) {
      const isConfirmed = await confirm(message, { confirmText, isStillValid })
      return isConfirmed && scope.active && send()
    }
    let isReceived = false
    async function onConfirm() {
      isReceived = await send()
      return isReceived || !wasResponseLost
    }
    await confirm(message, { confirmText, isStillValid, onConfirm })
    return isReceived
  }

  return {
    /** True while the request is being sent and `onSettled` runs. `false` as soon as `isDone` is true. */
    isSubmitting: computed(() => isRunning.value && !isDone.value),
    /**
     * True if the request has succeeded and the page is about to be left. Then there are no unsaved changes.
     */
    isDone,
    /** Message of the last error; '' if there was none. */
    errorText,
    /** Returns whether the submission succeeded. */
    submit,
  }
}
