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

// Request the data while the code of the page is still loading.
loadHotList[pageType]?.().catch(() => {}) // the page handles errors
import('#view')
