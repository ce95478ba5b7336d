import { throwIfRejected } from 'kit/api/responses'
import { setSiteBaseUrl } from 'kit/api/signedRequest'
import { hashValues } from 'kit/crypto/md5'
import { isInHost } from 'kit/host/env'
import {
  FORM_HEADERS,
  createHttp,
  cacheTimestamp,
  waitUntilVisible,
  type Fields,
  type HttpCall,
  type Interceptor,
} from 'kit/http'
import { VelmorClient } from 'kit/signing'
import { user } from 'kit/user'

/** Adds what the inquiry's servers ask of every call, whatever the caller says. */
export async function getAppSignParams(params: Fields = {}) {
  const { siteId, clientSign } = await VelmorClient.useState({ awaitUser: false })
  const signed: Record<string, unknown> = {
    ...params,
    siteId: isInHost() ? siteId : import.meta.env.VITE_BROWSER_SITE,
    currentTimeMillis: Date.now(),
  }
  if (isInHost()) signed.signature = hashValues([...Object.values(signed), clientSign.sign])
  return signed
}

/** Within ten seconds everybody asks for the same address, so that caches answer. */
const files: Interceptor = (call) => {
  if (!call.custom?.isJson) return
  call.query = { t: cacheTimestamp(10) }
  return 'send'
}

/** Adds the id of the user, or '' for a guest, to the requests that need it. */
const named: Interceptor = async (call) => {
  if (!call.custom?.asReader) return
  const { userId } = await VelmorClient.useState()
  const part = call.method === 'GET' ? 'query' : 'body'
  call[part] = { ...call[part], userId: call.custom.authorId || userId }
}

const signed: Interceptor = async (call) => {
  const part = call.method === 'GET' ? 'query' : 'body'
  call[part] = await getAppSignParams(call[part])
}

/** Sends every request of the inquiry. Its calls never throw. */
export const inquiryHttp = createHttp({
  timeout: 60_000,
  headers: {
    ...FORM_HEADERS,
    'x-requested-with': isInHost() ? undefined : 'XMLHttpRequest',
  },
  interceptors: [waitUntilVisible, setSiteBaseUrl, files, named, signed],
  parseResponse: throwIfRejected,
})

/** Options of requests that need the id of the user. */
export const AS_READER: Partial<HttpCall> = { custom: { asReader: true } }

/**
 * Returns the options of requests with content that the user has written. The user stays its author, even if
 * another one logs in while the request waits in the background.
 */
export const asAuthor = (): Partial<HttpCall> => ({
  custom: { asReader: true, authorId: user.value.id },
})
