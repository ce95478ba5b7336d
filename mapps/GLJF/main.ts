import { openConsoleOnFlag } from 'kit/host/boot'
import { defineInitState } from 'kit/signing'
import { qv } from '#host'
import { prefetchTasksPage } from '#prefetch'

defineInitState({
  qv,
  getClientSign: {
    key: import.meta.env.VITE_CLIENT_SIGN_KEY,
    offset: import.meta.env.VITE_CLIENT_SIGN_OFFSET,
  },
})
if (!/^#\/pages\/integral\/(chart|detail)/.test(location.hash)) prefetchTasksPage()
openConsoleOnFlag('debug').then(() => import('#view'))
