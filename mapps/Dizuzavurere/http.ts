import { addPublicParams } from 'kit/api/addPublicParams'
import { setSiteBaseUrl } from 'kit/api/signedRequest'
import { isInHost } from 'kit/host/env'
import { createHttp, type Fields, type HttpCall, type HttpError, type Interceptor } from 'kit/http'
import { user } from 'kit/user'
import { writeIds } from '#ids'
import { knowReader } from '#reader'

/** Completes what is asked with what every call carries. Inside the host that does it, and signs. */
export async function withPublicParams(params: Fields = {}): Promise<Fields> {
  if (!isInHost()) {
    return {
      currentTimeMillis: Date.now(),
      appId: import.meta.env.VITE_PRACTICE_APP,
      siteId: import.meta.env.VITE_BROWSER_SITE,
      versionName: '1.5.1',
      platform: 'android',
      ...params,
    }
  }
  return (await addPublicParams(params)) ?? params
}

/** Begins the paths of the media centre's own server, also where its files name them. */
const CENTRE = '/subDomain'

const placed: Interceptor = (call) => {
  if (!call.url.startsWith(`${CENTRE}/`)) {
    call.baseUrl = import.meta.env.VITE_PRACTICE_SERVER
    return
  }
  call.url = call.url.slice(CENTRE.length)
  return setSiteBaseUrl(call)
}

const published: Interceptor = ({ custom }) => (custom?.isFile ? 'send' : undefined)

const partOf = ({ method }: HttpCall) => (method === 'GET' ? 'query' : 'body')

const named: Interceptor = async (call) => {
  const { stranger } = call.custom ?? {}
  if (stranger === undefined) return
  await knowReader()
  const part = partOf(call)
  call[part] = { ...call[part], userId: user.value.id || stranger }
}

const completed: Interceptor = async (call) => {
  const part = partOf(call)
  call[part] = await withPublicParams(call[part])
}

/** What is empty was signed, but forms leave it out. */
const withoutEmpty: Interceptor = (call) => {
  const fields = Object.entries(call.body ?? {}).filter(([, value]) => value !== '')
  if (call.body) call.body = Object.fromEntries(fields)
}

/** Shorter ones are the state of a record. */
const isRefusal = (status: unknown) => /^(?!200)\d{3,}$/.test(String(status))

/**
 * The platform refuses everything with the same status. Only its words tell of what has gone, or isn't for
 * who asks; all else may work the next time.
 */
const FINAL = /不存在|未找到|暂无(?!法)|无权|没有.*权限|已(下线|下架|删除)/

/** Throws what the platform refused. */
function settle(body: unknown, { custom }: HttpCall) {
  if (!body && custom?.mayBeEmpty) return {}
  if (!(body instanceof Object)) throw new Error('No data')
  const { status, msg = '' } = body as HttpError
  if (isRefusal(status) && !custom?.hasCodes) {
    throw { ...body, isPermanent: FINAL.test(msg) } satisfies HttpError
  }
  writeIds(body)
  return body
}

/** Sends every request of the practice. Its calls never throw. */
export const practiceHttp = createHttp({
  timeout: 30_000,
  withCredentials: true,
  headers: {
    'content-type': 'application/x-www-form-urlencoded',
    'x-requested-with': 'XMLHttpRequest',
  },
  interceptors: [placed, published, named, completed, withoutEmpty],
  parseResponse: settle,
})

type Options = Pick<HttpCall, 'custom'>

/** For files, which ask for nothing but themselves. */
export const AS_FILE: Options = { custom: { isFile: true } }

/** For calls that say who asks. */
export const AS_READER: Options = { custom: { stranger: '' } }

/**
 * For what everybody may read, but the platform only gives to somebody. What it says there of likes and
 * follows is the reader's own only if somebody is logged in.
 */
export const AS_ANYBODY: Options = {
  custom: { stranger: import.meta.env.VITE_PRACTICE_READER },
}
