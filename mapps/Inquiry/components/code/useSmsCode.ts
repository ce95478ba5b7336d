import { getCurrentScope, onScopeDispose, ref } from 'vue'
import type { ResultPair } from 'kit/http'
import { toast } from 'kit/toast'
import type { Answer } from '#api/answer'
import { tellFailure } from '#http'

/** Seconds until another code can be sent. */
const PAUSE = 60

/** Has a code sent by text message, one at a time, and counts down until there may be another. */
export function useSmsCode(call: (phone: string) => Promise<ResultPair<Answer>>) {
  const scope = getCurrentScope()!
  /** None while a code can be sent. */
  const secondsLeft = ref<number>()
  const sending = ref(false)
  let timer = 0
  onScopeDispose(() => clearInterval(timer))

  /** By the clock: while the app is in the background, browsers leave out ticks. */
  function countDown() {
    const start = Date.now()
    const tick = () => {
      const left = PAUSE - Math.round((Date.now() - start) / 1000)
      secondsLeft.value = left > 0 ? left : undefined
      if (left <= 0) clearInterval(timer)
    }
    timer = window.setInterval(tick, 1000)
    tick()
  }

  async function send(phone: string) {
    if (sending.value || secondsLeft.value) return
    sending.value = true
    const [, error] = await call(phone)
    sending.value = false
    if (!scope.active) return
    if (error) return tellFailure(error)
    toast('验证码发送成功！')
    countDown()
  }

  return { secondsLeft, sending, send }
}
