/*
 * Turns WeChat's callback calls into promises. `askWeChat` waits until WeChat is ready, then hands
 * `ask` the callbacks to spread into its call: `success` resolves with the answer, `fail` and
 * `cancel` with `undefined`.
 */
import { weChatReady } from '#weChat'

interface Options<Answer> {
  success?: (answer: Answer) => void
  fail?: () => void
  cancel?: () => void
}

interface Local {
  localId: string
}

/** What viewers speak and show pictures by in WeChat. */
interface WeChat {
  chooseImage(options: Options<{ localIds: string[] }> & { count: number }): void
  getLocalImgData(options: Options<{ localData: string }> & Local): void
  startRecord(options: Options<object>): void
  stopRecord(options: Options<Local>): void
  onVoiceRecordEnd(options: { complete: (voice: Local) => void }): void
  uploadVoice(options: Options<{ serverId: string }> & Local & { isShowProgressTips: 1 }): void
}

/** Asks WeChat something; gives nothing when the viewer or WeChat won't. */
export async function askWeChat<Answer = object>(
  ask: (wx: WeChat, options: Options<Answer>) => void,
) {
  // A failed preparation becomes `undefined` here, so callers handle it just like a refusal.
  const wx = (await weChatReady().catch(() => undefined)) as WeChat | undefined
  return new Promise<Answer | undefined>((answered) => {
    // Resolving instead of rejecting lets callers test for a missing answer without a `catch`.
    const none = () => answered(undefined)
    if (wx) ask(wx, { success: answered, fail: none, cancel: none })
    else none()
  })
}
