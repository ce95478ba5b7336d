import { parsePublishedFile, throwIfRejected, type ApiResponse } from 'kit/api/responses'
import { setSiteBaseUrl } from 'kit/api/signedRequest'
import { createHttp, type HttpCall, type Interceptor } from 'kit/http'
import { VelmorClient } from 'kit/signing'
import { marketApiBase } from '#editions'

/** Goods come from the market, which is a server of its own. */
const market: Interceptor = (call) => {
  if (call.url !== '/shopapi/uvapi/goods/findGoodsByGroupId') return
  call.baseUrl = marketApiBase
  return 'send'
}

const signed: Interceptor = async (call) => {
  if (!call.url.includes('/miniprogramapi/api/service/getServiceListByName')) return
  call.body = await VelmorClient.getSignRequestParams(call.body)
}

/**
 * GET requests load published files, whose `status` is part of their content. All other requests are searches. A
 * search without `status` has failed: a gateway has responded in place of the server.
 */
function parseResponse(body: unknown, { method }: HttpCall) {
  if (method === 'GET') return parsePublishedFile(body)
  const response = throwIfRejected(body) as ApiResponse
  if (!response.status) throw new Error('No status')
  return response
}

export const http = createHttp({
  timeout: 30_000,
  headers: { 'x-requested-with': 'XMLHttpRequest' },
  withCredentials: true,
  interceptors: [market, setSiteBaseUrl, signed],
  parseResponse,
})
