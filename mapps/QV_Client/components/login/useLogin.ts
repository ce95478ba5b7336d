import { getCurrentScope, ref, watch } from 'vue'
import type { ResultPair } from 'kit/http'
import { usePage } from 'kit/pages'
import { toast } from 'kit/toast'
import { type Answer, succeeded } from '#api/answer'
import { router } from '#router'

/** Milliseconds for which the page says that the login succeeded. */
const FAREWELL = 1200

const FAILED = '操作失败，请稍后重试'

/** Why a call did not succeed, in the server's own words if there are any. */
export const explain = (answer?: Answer<string | number>) =>
  answer ? answer.msg || FAILED : '网络不给力，请稍后重试'

/** Its message is for the reader. */
class LoginFailure extends Error {}

/** Runs a page's logins, one at a time; after the one that succeeds, the page goes back. */
export function useLogin() {
  const scope = getCurrentScope()!
  const { shown } = usePage()
  /** Until the page has gone back, too. */
  const busy = ref(false)
  const isOver = ref(false)
  // Going back while another page covers this one would close that.
  watch(
    () => isOver.value && shown.value,
    (leaves) => leaves && router.back(),
  )

  /** Takes the answer of one of the login's steps. What fails, or comes after the reader has left, ends it. */
  async function accepted<T extends Answer<string | number>>(call: Promise<ResultPair<T>>) {
    const [answer] = await call
    if (succeeded(answer) && scope.active) return answer
    throw new LoginFailure(explain(answer))
  }

  async function run(logIn: () => Promise<void>) {
    if (busy.value) return
    busy.value = true
    try {
      await logIn()
      toast('登录成功')
      setTimeout(() => (isOver.value = true), FAREWELL)
    } catch (error) {
      busy.value = false
      if (scope.active) toast(error instanceof LoginFailure ? error.message : FAILED)
    }
  }

  return { busy, accepted, run }
}
