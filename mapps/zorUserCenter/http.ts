import { throwIfRejected } from 'kit/api/responses'
import { setSiteBaseUrl } from 'kit/api/signedRequest'
import { createHttp, cacheTimestamp, type HttpCall, type Interceptor } from 'kit/http'
import { VelmorClient } from 'kit/signing'
import { getToken, type TokenName } from '#tokens'

/** Calls that name no server of their own go to that of the site. */
const placed: Interceptor = (call) =>
  call.baseUrl === undefined ? setSiteBaseUrl(call) : undefined

/** Within a minute everybody asks for the same address, so that caches answer. */
const files: Interceptor = (call) => {
  if (!call.custom?.isFile) return
  call.query = { t: cacheTimestamp(60) }
  return 'send'
}

/** Platforms of others know people by tokens, each by its own. */
const guarded: Interceptor = ({ custom, headers }) => {
  const tokens = Object.entries((custom?.tokens ?? {}) as Record<Lowercase<string>, TokenName>)
  for (const [header, name] of tokens) headers[header as Lowercase<string>] = getToken(name)
}

/** What is signed travels in the body, in the address, or in both. */
const signed: Interceptor = async (call) => {
  const parts = call.custom?.signs as ('body' | 'query')[] | undefined
  if (!parts) return
  const fields = await VelmorClient.getSignRequestParams(call.body)
  call.body = {}
  for (const part of parts) call[part] = fields
}

/** Sends every request of the tab. Its calls never throw, and a refusal is a failure. */
export const userCenterHttp = createHttp({
  timeout: 30_000,
  withCredentials: true,
  headers: { 'x-requested-with': 'XMLHttpRequest' },
  interceptors: [placed, files, guarded, signed],
  parseResponse: throwIfRejected,
})

type Options = Pick<HttpCall, 'custom'>

/** For published files, which everybody may read. */
export const AS_FILE: Options = { custom: { isFile: true } }

export const SIGNED: Options = { custom: { signs: ['body'] } }
export const SIGNED_IN_QUERY: Options = { custom: { signs: ['query'] } }
export const SIGNED_IN_BOTH: Options = { custom: { signs: ['body', 'query'] } }
