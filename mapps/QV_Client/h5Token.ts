import { throwIfRejected, type ApiResponse } from 'kit/api/responses'
import { encrypt } from 'kit/cloud/cipher'
import { promisify, withHostTimeout, type SystemInfo } from 'kit/host'
import { isInHost } from 'kit/host/env'
import { createHttp, isOutcomeUnknown, type HttpError } from 'kit/http'
import { VelmorClient } from 'kit/signing'
import { toast } from 'kit/ui/toast'
import { fetchUser, isUserKnown, user } from 'kit/user'
import { getStorage, removeStorage, setStorage } from 'kit/utils/storage'
import { getCloudLoginUrl, getToken } from '#api/login'
import { qv } from '#host'

/** Enciphers login parameters, with digits of the time in the key. */
export const encryptParams = encrypt

const TOKEN = 'h5_token'
/** Where the token is good: other windows find both. */
const PLACE = 'h5_token_place'

/** Kept for whom the host named last, in whichever window, and nobody else's. */
const ownToken = () => getStorage('userId') === user.value.id && getStorage(TOKEN)

let zhiboBaseUrl: string = import.meta.env.VITE_MEDIA_PLATFORM
let refreshing: Promise<string> | undefined

/** The address that the cloud login gives takes no headers and no signature. */
const cloud = createHttp({ timeout: 30_000, interceptors: [], parseResponse: throwIfRejected })

/** Pages read of the failure whether it was a refusal. */
function fail(failure: HttpError = {}): never {
  const text = failure.msg || '获取 Token 失败，请重试'
  toast(text)
  throw Object.assign(new Error(text), failure)
}

const getSiteId = async () => (await VelmorClient.useState({ awaitUser: false })).siteId

async function getLoginToken(appToken: string) {
  const timeStamp = String(Date.now())
  const params = encryptParams({
    data: { data: { token: appToken }, siteId: await getSiteId() },
    timeStr: timeStamp.slice(-8),
  })
  const [answer, error] = await getToken({ timeStamp, params })
  if (error) fail(error)
  return answer.token || fail({ msg: '获取 H5 Token 失败：响应数据格式错误' })
}

async function loginToCloud(loginToken: string) {
  const system = await withHostTimeout(
    promisify<SystemInfo>((success) => qv.getSystemInfo({ success })),
  )
  const device = {
    siteId: await getSiteId(),
    deviceType: navigator.userAgent.includes('Android') ? (1 as const) : (2 as const),
    deviceNo: system.device_token ?? '',
  }
  const [place, refusal] = await getCloudLoginUrl(device, loginToken)
  if (!place?.obj) fail(refusal)

  const address = new URL(decodeURIComponent(place.obj))
  zhiboBaseUrl = address.origin
  const [login, error] = await cloud.post<ApiResponse<{ token: string }>>(address.href)
  if (isOutcomeUnknown(error)) throw error
  return login?.obj?.token || fail(error)
}

async function refresh(): Promise<string> {
  const reader = isInHost() ? await fetchUser() : undefined
  if (reader && !reader.id) qv.goLogin()
  const appToken = reader?.info?.tokenInfo?.token
  if (!appToken) throw new Error('获取 APP Token 失败')

  const token = await loginToCloud(await getLoginToken(appToken))
  const { id } = await fetchUser()
  if (id !== reader.id) return refresh() // nobody may act as who was logged in before
  setStorage(PLACE, zhiboBaseUrl)
  setStorage(TOKEN, token)
  return token
}

/** Keeps the token that lets the host's user produce lives. */
export const h5TokenManager = {
  /** The reader's stored token, or a new one; who asks meanwhile waits for the same. */
  async getH5Token(): Promise<string> {
    if (!isUserKnown.value) await fetchUser()
    const stored = ownToken()
    if (stored) {
      zhiboBaseUrl = getStorage(PLACE) || zhiboBaseUrl
      return stored
    }
    refreshing ??= refresh()
      .catch((error) => {
        console.error('error ===== >', error)
        throw error
      })
      .finally(() => {
        refreshing = undefined
      })
    return refreshing
  },

  /** Drops the token; one that is newer than the `expired` one stays. */
  clearToken(expired?: string) {
    if (!expired || expired === getStorage(TOKEN)) removeStorage(TOKEN)
  },

  /** Where the token is good. */
  getZhiboBaseUrl: () => zhiboBaseUrl,
}
