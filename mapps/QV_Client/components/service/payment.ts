import { isWebUrl } from 'kit/host/links'
import { CANNOT_OPEN } from 'kit/http/errorMessages'
import { confirm } from 'kit/overlays/confirm'
import { onPageShow, getPageDepth, redirectTo, usePageQuery } from 'kit/pages'
import { toast } from 'kit/ui/toast'
import { tryParseJson } from 'kit/utils/json'
import { router } from '#router'
import { openProgram } from '#utils/weChatProgram'

/** What is to be paid. All but the address that follows is for the pay program alone. */
interface Order {
  returnUrl?: unknown
  lesseeCode?: string
}

function readOrder(params: string): Order | undefined {
  const order = tryParseJson<Order>(params)
  return order instanceof Object ? { ...order, lesseeCode: 'vandemir' } : undefined
}

/** Hands the order that the page was opened with to the pay program, and goes on when it is paid. */
export function usePayment() {
  const order = readOrder(usePageQuery()('params'))
  /** The reader has left for the pay program: whoever is back may have paid. */
  let hasLeft = false
  let isAsking = false

  function pay() {
    hasLeft = true
    openProgram({
      appId: import.meta.env.VITE_PAY_PROGRAM,
      path: `pages/index/index?params=${encodeURIComponent(JSON.stringify(order))}`,
      envVersion: import.meta.env.VITE_PAY_PROGRAM_VERSION,
      fail({ errMsg }) {
        hasLeft = false
        if (!errMsg.includes('cancel')) toast(CANNOT_OPEN)
      },
    })
  }

  onPageShow(async () => {
    if (!hasLeft || isAsking) return
    isAsking = true
    const isPaid = await confirm('是否支付完成？', { title: '' })
    isAsking = false
    const next = String(order?.returnUrl ?? '')
    if (isPaid && isWebUrl(next)) redirectTo(`/pages/web/web?url=${encodeURIComponent(next)}`)
    else if (isPaid || getPageDepth() > 1) router.back() // else the order would be lost
  })

  return { order, pay }
}
