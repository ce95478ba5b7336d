import { withHostTimeout } from '../host'
import { createHttp, type Interceptor } from '../http'
import { VelmorClient } from '../signing'
import { throwIfRejected } from './responses'

/**
 * Interceptor that sends a request to the site's own server. In the host app, the host provides the URL of
 * that server. In browsers, the page comes from the same server, so requests need no base URL.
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
