import { isAlipay, isInHost, isMiniProgram, isWeChat } from 'kit/host/env'

/** Whose web view shows the page: a WeChat or an Alipay mini program's, or any other. */
type EnvType = 'xcx' | 'zfb' | 'other'

export function getEnvType(): EnvType {
  if (isAlipay() && /miniapp|miniprogram|apxwebview/i.test(navigator.userAgent)) return 'zfb'
  return isWeChat() && isMiniProgram() ? 'xcx' : 'other'
}

/** Whether a mini program's own pages stand around this one. */
export const isInMiniProgram = () => getEnvType() !== 'other'

/** Whether a browser shows the page by itself: not the phone's app, a mini program or a frame. */
export const isInBrowser = () => !isInHost() && !isInMiniProgram() && window === window.top
