import { promisify, callNative } from './call'
import { operations, type Answered } from './operations'
import type { BridgeUserInfo, MiniProgramInfo } from './types'

/** What the verification found, or why there was none. */
interface Outcome {
  errMsg?: string
  [member: string]: unknown
}

interface ServerAnswer {
  data?: ServerAnswer
  obj?: Outcome & { authUrl?: string; bizId?: string }
  msg?: string
}

async function callServer(url: string, params: object) {
  const answer = await promisify<ServerAnswer>((success) =>
    operations.requestApi({ url, method: 'get', params, success }),
  )
  return answer.data ?? answer
}

/** Code of the mini program for which the user is verified. */
async function findCode() {
  const known = window.dulvoInfo?.initData?.code
  if (known) return known
  const program = await promisify<MiniProgramInfo | undefined>((success) =>
    callNative({ actionName: 'getMiniProgramInfo', success }),
  )
  return program?.code || program?.appCode
}

/** Loads each time the page is shown again, until the first answer. */
const whenShownAgain = <T>(load: () => Promise<T>) =>
  new Promise<T>((answered) => {
    const onChange = async () => {
      if (document.visibilityState !== 'visible') return
      answered(await load())
      document.removeEventListener('visibilitychange', onChange)
    }
    document.addEventListener('visibilitychange', onChange)
  })

/** Has the user's face verified, in a window of its own. */
export async function faceAuthCYX({ success }: Answered<Outcome>) {
  const user = await promisify<BridgeUserInfo>((done) =>
    callNative({ actionName: 'getUserInfo', parameters: { goLogin: true }, success: done }),
  )
  const appCode = await findCode()
  if (!appCode) return success?.({ errMsg: '获取小程序 code 失败' })

  const params = { userId: user.info?.id, appCode }
  const { obj, msg } = await callServer('/miniprogramapi/common/face-auth', params)
  if (!obj?.authUrl) return success?.({ errMsg: msg })

  const { bizId } = obj
  const verified = whenShownAgain(() =>
    callServer('/miniprogramapi/common/face-auth/result', { bizId }),
  )
  operations.openWindow({ url: obj.authUrl })
  success?.((await verified).obj ?? {})
}
