import { throwIfRejected } from 'kit/api/responses'
import { setSiteBaseUrl } from 'kit/api/signedRequest'
import { hashValues } from 'kit/crypto/md5'
import { getQueryParam, isInHost } from 'kit/host/env'
import {
  FORM_HEADERS,
  createHttp,
  cacheTimestamp,
  waitUntilVisible,
  type Fields,
  type Interceptor,
} from 'kit/http'
import { VelmorClient } from 'kit/signing'
import { variant } from '#variant'

/** In a browser the address that the page was opened with names the site. */
const launchSite = getQueryParam('siteId')

/** Adds what the community's server asks of every call. What the caller says itself stays as it is. */
export async function getAppSignParams({ sign, ...params }: Fields = {}) {
  const { siteId, userId, clientSign } = await VelmorClient.useState()
  const signed: Record<string, unknown> = { ...params }
  signed.siteId ||= siteId || launchSite
  if (userId) signed.userId ||= userId
  signed.currentTimeMillis ||= Date.now()
  const secret = sign || clientSign.sign
  if (isInHost()) signed.signature = hashValues([...Object.values(signed), secret])
  return signed
}

/** One platform has the lives of all sites. It asks for no signature. */
const lives: Interceptor = (call) => {
  if (!call.url.startsWith('/liveapi/live')) return
  call.baseUrl = import.meta.env.VITE_MEDIA_PLATFORM
  call.query = { ...call.query, siteId: import.meta.env.VITE_COMMUNITY_LIVE_SITE }
  call.headers['x-requested-with'] = 'XMLHttpRequest'
  return 'send'
}

const server: Interceptor = async (call) => {
  if (variant.server) call.baseUrl = variant.server
  else await setSiteBaseUrl(call)
}

/** Within ten seconds everybody asks for the same address, so that caches answer. */
const files: Interceptor = (call) => {
  if (!call.custom?.isFile) return
  call.query = { t: call.custom.refresh ? Date.now() : cacheTimestamp(10) }
  return 'send'
}

const signed: Interceptor = async (call) => {
  const part = call.method === 'GET' ? 'query' : 'body'
  call[part] = await getAppSignParams(call[part])
}

/** Sends every request of the community. Its calls never throw. */
export const circleHttp = createHttp({
  timeout: 60_000,
  headers: {
    ...FORM_HEADERS,
    'x-requested-with': isInHost() ? undefined : 'XMLHttpRequest',
  },
  interceptors: [lives, waitUntilVisible, server, files, signed],
  parseResponse: throwIfRejected,
})
