import { openConsoleOnFlag } from 'kit/host/debugConsole'
import { defineInitState } from 'kit/signing'
import { qv } from '#host'
import { homeLoaders } from '#stores/home'

defineInitState({
  qv,
  getClientSign: {
    key: import.meta.env.VITE_CLIENT_SIGN_KEY,
    offset: import.meta.env.VITE_CLIENT_SIGN_OFFSET,
  },
})

// Request the home page's data while its code is still loading.
const route = location.hash.replace(/^#|\?.*/g, '')
if (['', '/', '/pages/broadcast/pages/index/index'].includes(route)) {
  for (const load of Object.values(homeLoaders)) load().catch(() => {}) // the page handles errors
}
openConsoleOnFlag('debug').then(() => import('#view'))
