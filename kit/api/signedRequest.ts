import { withHostTimeout } from '../host'
import { createHttp, type Interceptor } from '../http'
import { VelmorClient } from '../signing'
import { throwIfRejected } from './responses'

/** The site's own servers: the host knows their address, and on the web it is the page's. */
export const centre: Interceptor = async (call) => {
  const { clientSign } = await withHostTimeout(VelmorClient.useState({ awaitUser: false }))
  call.base = clientSign.subDomain
}

const signed: Interceptor = async (call) => {
  const part = call.method === 'GET' ? 'query' : 'body'
  call[part] = await VelmorClient.getSignRequestParams(call[part])
}

/** Asks the site's own servers, with every call signed. */
export const signedRequest = createHttp({
  timeout: 60_000,
  headers: { 'x-requested-with': 'XMLHttpRequest' },
  interceptors: [centre, signed],
  parseResponse: throwIfRejected,
})
