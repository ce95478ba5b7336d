import { throwIfRejected, type ApiResponse } from 'kit/api/responses'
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

/** Unlike published lists, searches say that they worked: what a gateway puts in their place doesn't. */
function settle(body: unknown, { method }: HttpCall) {
  const answer = throwIfRejected(body) as ApiResponse
  if (method === 'POST' && !answer.status) throw new Error('No verdict')
  return answer
}

export const http = createHttp({
  timeout: 30_000,
  headers: { 'x-requested-with': 'XMLHttpRequest' },
  withCredentials: true,
  interceptors: [market, setSiteBaseUrl, signed],
  parseResponse: settle,
})
