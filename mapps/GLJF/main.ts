import { openConsoleOnFlag } from 'kit/boot'
import { defineInitState } from 'kit/client'
import { prefetchTasksPage } from '#prefetch'
import { qv } from '#host'

defineInitState({
  qv,
  getClientSign: {
    key: import.meta.env.VITE_CLIENT_SIGN_KEY,
    offset: import.meta.env.VITE_CLIENT_SIGN_OFFSET,
  },
})
if (!/^#\/pages\/integral\/(chart|detail)/.test(location.hash)) prefetchTasksPage()
openConsoleOnFlag('debug').then(() => import('#view'))
