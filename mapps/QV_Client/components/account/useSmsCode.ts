import { getCurrentScope, onScopeDispose, ref } from 'vue'
import { toast } from 'kit/toast'
import { succeeded } from '#api/answer'
import { useUserStore } from '#stores/user'
import { explain } from './useSubmit'

/** Seconds before another code can be sent. */
const PAUSE = 60

/**
 * Has codes sent to a phone, and counts down to when it can be done again.
 *
 * @param isSent one was sent just now
 */
export function useSmsCode(isSent = false) {
  const scope = getCurrentScope()!
  const sending = ref(false)
  /** Nothing when a code can be sent. */
  const secondsLeft = ref<number>()
  let timer: number | undefined
  onScopeDispose(() => clearInterval(timer))

  /** By the clock: while the app is in the background, browsers leave out ticks. */
  function countDown() {
    const start = Date.now()
    const tick = () => {
      const left = PAUSE - Math.round((Date.now() - start) / 1000)
      secondsLeft.value = left < 0 ? undefined : left
      if (left < 0) clearInterval(timer)
    }
    timer = window.setInterval(tick, 1000)
    tick()
  }

  if (isSent) countDown()

  async function send(phone: string) {
    if (sending.value) return
    if (!phone) return toast('请输入正确的手机号')
    sending.value = true
    const [answer] = await useUserStore().sendCode(phone)
    sending.value = false
    if (!scope.active) return
    if (!succeeded(answer)) return toast(explain(answer))
    toast('发送成功')
    countDown()
  }

  return { sending, secondsLeft, send }
}
