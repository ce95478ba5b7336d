import { getCurrentScope, ref, watch } from 'vue'
import type { ResultPair } from 'kit/http'
import { usePage } from 'kit/pages'
import { toast } from 'kit/toast'
import { type Answer, succeeded } from '#api/answer'

/** Milliseconds for which the page says that it worked before it goes on. */
const FAREWELL = 1200

const FAILED = '操作失败，请稍后重试'

/** Why a call did not succeed, in the server's own words if there are any. */
export const explain = (answer?: Answer<string | number>) =>
  answer ? answer.msg || FAILED : '网络不给力，请稍后重试'

/** Ends a submission. Its message is for the reader; without one nothing is said. */
export class Refusal extends Error {}

/**
 * Sends a form, one time at once, and says how it went.
 *
 * @param goOn what follows a success, once that has been read; the form takes no tap until then
 * @param isGivenUp an answer that comes after the reader has left counts for nothing
 */
export function useSubmit(goOn: () => unknown, isGivenUp = false) {
  const scope = getCurrentScope()!
  const { shown } = usePage()
  const busy = ref(false)
  const isOver = ref(false)
  // Going back while another page covers this one would close that.
  watch(
    () => isOver.value && shown.value,
    async (goes) => {
      if (!goes) return
      await goOn()
      isOver.value = false
      busy.value = false
    },
  )

  /** Takes the answer of one of the steps. What fails ends it. */
  async function accepted<T extends Answer<string | number>>(call: Promise<ResultPair<T>>) {
    const [answer] = await call
    if (succeeded(answer) && (scope.active || !isGivenUp)) return answer
    throw new Refusal(explain(answer))
  }

  /** `send` gives what the reader is told, or the answer that says it. */
  async function run(send: () => Promise<string | Answer<string | number>>) {
    if (busy.value) return
    busy.value = true
    try {
      const news = await send()
      if (!scope.active) return
      toast(typeof news === 'string' ? news : news.msg || '操作成功')
      setTimeout(() => (isOver.value = true), FAREWELL)
    } catch (error) {
      busy.value = false
      if (scope.active) toast(error instanceof Refusal ? error.message : FAILED)
    }
  }

  return { busy, accepted, run }
}
