import { openOnce } from 'kit/host'
import { isInHost } from 'kit/host/env'
import { toast } from 'kit/ui/toast'
import { globalData } from '#globalData'
import { qv } from '#host'

const code = import.meta.env.VITE_CASH_OUT_PROGRAM

/**
 * Opens the mini program that pays a prize out. Where that can't be, it says so and gives false: the
 * apps of partners open none.
 */
export function cashOut(ticket = '') {
  const refusal =
    globalData.thirdApp || !isInHost()
      ? '当前客户端暂不支持提现'
      : !ticket && '暂时无法提现，请稍后重试'
  if (refusal) {
    toast(refusal)
    return false
  }
  const path = `/pages/index/index?exchangeCode=${encodeURIComponent(ticket)}`
  openOnce(path, () =>
    qv.execCustomMethod('openMiniApp ', { type: 2, code, miniprogramType: 0, path }),
  )
  return true
}
