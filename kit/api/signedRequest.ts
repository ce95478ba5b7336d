import { withHostTimeout } from '../host'
import { createHttp, type Interceptor } from '../http'
import { VelmorClient } from '../signing'
import { throwIfRejected } from './responses'

/**
 * Interceptor for requests to the site's own server. Sets `baseUrl` to the URL that the host app has
 * provided. In browsers, `baseUrl` stays empty, because the page comes from the same server.
 */
export const setSiteBaseUrl: Interceptor = async (call) => {
  const { clientSign } = await withHostTimeout(VelmorClient.useState({ awaitUser: false }))
  call.baseUrl = clientSign.subDomain
}

const signCall: Interceptor = async (call) => {
  const part = call.method === 'GET' ? 'query' : 'body'
  call[part] = await VelmorClient.getSignRequestParams(call[part])
}

/** HTTP client for the site's own server. Signs every request. */
export const signedRequest = createHttp({
  timeout: 60_000,
  headers: { 'x-requested-with': 'XMLHttpRequest' },
  interceptors: [setSiteBaseUrl, signCall],
  parseResponse: throwIfRejected,
})
