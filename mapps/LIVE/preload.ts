import { getQueryParam } from 'kit/host/env'
import { sendEarlyRequest, startTimestamp } from 'kit/http/sendEarlyRequest'

interface Live {
  data: { staticData: { LIVE_CONFIG: string } }
}

// Each room waits for what its live tells of itself, and then for how it is set up.
const id = getQueryParam('liveId')
if (id) {
  sendEarlyRequest<Live>(
    `/json/live/${encodeURIComponent(id)}/live.json?liveTemp=${startTimestamp}`,
    ({ data }) => {
      const { LIVE_CONFIG: address } = data.staticData
      sendEarlyRequest(`${address}${address.includes('?') ? '&' : '?'}liveTemp=${startTimestamp}`)
    },
  )
}
