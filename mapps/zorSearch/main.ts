import { VelmorClient } from 'kit/signing'
import { qv } from '#host'
import { pageType } from '#query'
import { loadHotList } from '#stores/hot'

VelmorClient.init({
  qv,
  clientSign: {
    key: import.meta.env.VITE_CLIENT_SIGN_KEY,
    offset: import.meta.env.VITE_CLIENT_SIGN_OFFSET,
  },
})

// The data sets out before the code that shows it has arrived.
loadHotList[pageType]?.()
import('#view')
