import { openConsoleOnFlag } from 'kit/boot'
import { defineInitState } from 'kit/client'
import { qv } from '#host'
import { loadHome } from '#stores/home'

defineInitState({
  qv,
  getClientSign: {
    key: import.meta.env.VITE_CLIENT_SIGN_KEY,
    offset: import.meta.env.VITE_CLIENT_SIGN_OFFSET,
  },
})

// The home page's data sets out before the code that shows it has arrived.
const route = location.hash.replace(/^#|\?.*/g, '')
if (['', '/', '/pages/broadcast/pages/index/index'].includes(route)) {
  for (const load of Object.values(loadHome)) load().catch(() => {}) // the page tells of it
}
openConsoleOnFlag('debug').then(() => import('#view'))
