import { VelmorClient } from 'kit/client'
import { fromHost } from 'kit/host'
import { createHttp, type Step } from 'kit/http'
import { marketApiBase } from '#editions'

/** Goods come from the market, which is a server of its own. */
const market: Step = (call) => {
  if (call.url === '/shopapi/uvapi/goods/findGoodsByGroupId') call.base = marketApiBase
}

/** All else comes from the media centre: the host knows its address, and on the web it is ours. */
const centre: Step = async (call) => {
  if (call.base || call.url.startsWith('http')) return
  const { clientSign } = await fromHost(VelmorClient.useState())
  call.base = clientSign.subDomain
}

const signed: Step = async (call) => {
  if (!call.url.includes('/miniprogramapi/api/service/getServiceListByName')) return
  call.body = await fromHost(VelmorClient.getSignRequestParams(call.body))
}

export const http = createHttp({
  timeout: 30_000,
  headers: { 'x-requested-with': 'XMLHttpRequest' },
  credentials: true,
  steps: [market, centre, signed],
})
