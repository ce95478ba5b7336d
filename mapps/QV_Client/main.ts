import '#stores/pinia'
import { VelmorClient } from 'kit/client'
import { qv } from '#host'
import { useAppStore } from '#stores/app'

VelmorClient.init({
  qv,
  clientSign: {
    key: import.meta.env.VITE_CLIENT_SIGN_KEY,
    offset: import.meta.env.VITE_CLIENT_SIGN_OFFSET,
  },
  userFrom: 'userAgent',
})

// The edition is asked for before the code that shows it has arrived.
useAppStore().getSiteInfo()
import('#view')
