import { getQueryParam } from 'kit/host/env'
import { askEarly, mark } from 'kit/http/preload'

interface Live {
  data: { staticData: { LIVE_CONFIG: string } }
}

// Each room waits for what its live tells of itself, and then for how it is set up.
const id = getQueryParam('liveId')
if (id) {
  askEarly<Live>(`/json/live/${encodeURIComponent(id)}/live.json?liveTemp=${mark}`, ({ data }) => {
    const { LIVE_CONFIG: address } = data.staticData
    askEarly(`${address}${address.includes('?') ? '&' : '?'}liveTemp=${mark}`)
  })
}
