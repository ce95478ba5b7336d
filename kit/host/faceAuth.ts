import { promisify, callNative } from './callNative'
import { operations, type WithSuccess } from './operations'
import type { BridgeUserInfo, MiniProgramInfo } from './types'

/** Result of the verification, or `errMsg` if the verification couldn't start. */
interface FaceAuthResult {
  errMsg?: string
  [field: string]: unknown
}

interface ServerResponse {
  data?: ServerResponse
  obj?: FaceAuthResult & { authUrl?: string; bizId?: string }
  msg?: string
}

async function callServer(url: string, params: object) {
  const response = await promisify<ServerResponse>((success) =>
    operations.requestApi({ url, method: 'get', params, success }),
  )
  return response.data ?? response
}

/** Returns the id of the mini program that contains the page. The host calls this id `code` or `appCode`. */
async function getMiniProgramId() {
  const id = window.dulvoInfo?.initData?.code
  if (id) return id
  const miniProgram = await promisify<MiniProgramInfo | undefined>((success) =>
    callNative({ actionName: 'getMiniProgramInfo', success }),
  )
  return miniProgram?.code || miniProgram?.appCode
}

/** Calls `load` each time the page becomes visible, until one call succeeds. Returns its result. */
const loadWhenVisibleAgain = <Result>(load: () => Promise<Result>) =>
  new Promise<Result>((resolve) => {
    const onVisibilityChange = async () => {
      if (document.visibilityState !== 'visible') return
      resolve(await load())
      document.removeEventListener('visibilitychange', onVisibilityChange)
    }
    document.addEventListener('visibilitychange', onVisibilityChange)
  })

/**
 * Verifies the user's identity by face recognition, which opens in another window. The result is loaded when
 * the user comes back to this page.
 */
export async function faceAuthCYX({ success }: WithSuccess<FaceAuthResult>) {
  const user = await promisify<BridgeUserInfo>((resolve) =>
    callNative({ actionName: 'getUserInfo', parameters: { goLogin: true }, success: resolve }),
  )
  const appCode = await getMiniProgramId()
  if (!appCode) return success?.({ errMsg: '获取小程序 code 失败' })

  const params = { userId: user.info?.id, appCode }
  const { obj, msg } = await callServer('/miniprogramapi/common/face-auth', params)
  if (!obj?.authUrl) return success?.({ errMsg: msg })

  const { bizId } = obj
  const result = loadWhenVisibleAgain(() =>
    callServer('/miniprogramapi/common/face-auth/result', { bizId }),
  )
  operations.openWindow({ url: obj.authUrl })
  success?.((await result).obj ?? {})
}
