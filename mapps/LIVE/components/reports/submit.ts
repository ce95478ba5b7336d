import { getCurrentScope, ref } from 'vue'
import { inTime } from 'kit/host'
import type { ResultPair } from 'kit/http'
import { toast } from 'kit/toast'
import { listenFor, type LiveMessage } from '#messages'

/**
 * Whether the server took it. What it refused it has said itself. When its answer is lost, the room's
 * channel may still tell that it did.
 */
export async function isAccepted(call: Promise<ResultPair<unknown>>, isTold?: Promise<true>) {
  const [answer, error] = await call
  if (answer) return true
  if (error!.status === undefined && isTold && (await inTime(isTold))) return true
  if (!error!.msg) toast('网络不给力，请稍后重试')
  return false
}

/** The same for what everybody in the room hears of, by a message that `isIt` knows. */
export async function isPublished(
  call: Promise<ResultPair<unknown>>,
  isIt: (message: LiveMessage) => boolean,
) {
  const { isTold, stop } = listenFor(isIt)
  const isDone = await isAccepted(call, isTold)
  stop()
  return isDone
}

/**
 * Sends a form once: no tap counts until that has failed, or its success has been read.
 *
 * @param goOn what follows after `rest` milliseconds, unless people have left by then
 */
export function useSubmit(goOn: () => void, rest: number) {
  const scope = getCurrentScope()!
  const isBusy = ref(false)

  /** `send` gives what people are told when it worked, and otherwise nothing. */
  async function submit(send: () => Promise<string | undefined>) {
    if (isBusy.value) return
    isBusy.value = true
    const news = await send().catch(() => toast('操作失败，请稍后重试'))
    if (!news) return void (isBusy.value = false)
    toast(news)
    setTimeout(() => scope.active && goOn(), rest)
  }

  return { isBusy, submit }
}
