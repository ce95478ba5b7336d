import { fromHost } from '../host'
import { createHttp, type Step } from '../http'
import { VelmorClient } from '../signing'
import { throwRefusals } from './responses'

/** The site's own servers: the host knows their address, and on the web it is the page's. */
export const centre: Step = async (call) => {
  const { clientSign } = await fromHost(VelmorClient.useState({ awaitUser: false }))
  call.base = clientSign.subDomain
}

const signed: Step = async (call) => {
  const part = call.method === 'GET' ? 'query' : 'body'
  call[part] = await VelmorClient.getSignRequestParams(call[part])
}

/** Asks the site's own servers, with every call signed. */
export const signedRequest = createHttp({
  timeout: 60_000,
  headers: { 'x-requested-with': 'XMLHttpRequest' },
  steps: [centre, signed],
  settle: throwRefusals,
})
