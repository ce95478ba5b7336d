import { openConsoleOnFlag } from 'kit/boot'
import { defineInitState } from 'kit/client'
import { qv } from '#host'
import { loadAhead } from '#stores/points'

defineInitState({
  qv,
  getClientSign: {
    key: import.meta.env.VITE_CLIENT_SIGN_KEY,
    offset: import.meta.env.VITE_CLIENT_SIGN_OFFSET,
  },
})
if (!/^#\/pages\/integral\/(chart|detail)/.test(location.hash)) loadAhead()
openConsoleOnFlag('debug').then(() => import('#view'))
