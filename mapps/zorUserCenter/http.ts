import { emptyIfMissing, NOT_FOUND_OR_FORBIDDEN, parseFileOrWebPage } from 'kit/api/missingFiles'
import { throwIfRejected } from 'kit/api/responses'
import { setSiteBaseUrl } from 'kit/api/signedRequest'
import { createHttp, cacheTimestamp, type HttpCall, type Interceptor } from 'kit/http'
import { VelmorClient } from 'kit/signing'
import { getToken, type TokenName } from '#tokens'

/** Calls that name no server of their own go to that of the site. */
const placed: Interceptor = (call) =>
  call.baseUrl === undefined ? setSiteBaseUrl(call) : undefined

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

const settings = {
  timeout: 30_000,
  withCredentials: true,
  headers: { 'x-requested-with': 'XMLHttpRequest' },
}

/** HTTP client for APIs. A response in which a server rejects the request is an error. */
export const userCenterHttp = createHttp({
  ...settings,
  interceptors: [placed, guarded, signed],
  parseResponse: (body, { custom }) => (!body && custom?.mayBeEmpty ? {} : throwIfRejected(body)),
})

const fileHttp = createHttp({
  ...settings,
  interceptors: [placed],
  parseResponse: parseFileOrWebPage,
})

/**
 * Loads a published file, or returns `emptyFile` if it doesn't exist.
 *
 * @param options.query by default the current minute, so that caches can answer all requests of that minute
 */
export const getPublishedFile = <File>(
  path: string,
  emptyFile: File,
  {
    query = { t: cacheTimestamp(60) },
    ...options
  }: Partial<Pick<HttpCall, 'query' | 'baseUrl'>> = {},
) => emptyIfMissing(fileHttp.get<File>(path, query, options), emptyFile, NOT_FOUND_OR_FORBIDDEN)

type Options = Pick<HttpCall, 'custom'>

/** For APIs that send an empty response if there is no data. It counts as an object without fields. */
export const MAY_BE_EMPTY: Options = { custom: { mayBeEmpty: true } }

export const SIGNED: Options = { custom: { signs: ['body'] } }
export const SIGNED_IN_QUERY: Options = { custom: { signs: ['query'] } }
export const SIGNED_IN_BOTH: Options = { custom: { signs: ['body', 'query'] } }
