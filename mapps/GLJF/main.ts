/*
 * Defines the signing state, then sends the start page's requests before the view's code is
 * imported, unless the hash names the chart or detail page.
 */
import { openConsoleOnFlag } from 'kit/host/debugConsole'
import { defineInitState } from 'kit/signing'
import { qv } from '#host'
import { prefetchStartPage } from '#prefetch'

defineInitState({
  qv,
  getClientSign: {
    key: import.meta.env.VITE_CLIENT_SIGN_KEY,
    offset: import.meta.env.VITE_CLIENT_SIGN_OFFSET,
  },
})

const isOtherPage = /^#\/pages\/integral\/(chart|detail)/.test(location.hash)
if (!isOtherPage) prefetchStartPage()
openConsoleOnFlag('debug').then(() => import('#view'))
