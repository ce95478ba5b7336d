import { getCurrentScope, ref } from 'vue'
import type { ResultPair } from 'kit/http'
import { toast } from 'kit/toast'

/** Whether the server took it. What it refused it has said itself. */
export async function isAccepted(call: Promise<ResultPair<unknown>>) {
  const [answer, error] = await call
  if (error && !error.msg) toast('网络不给力，请稍后重试')
  return !!answer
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
