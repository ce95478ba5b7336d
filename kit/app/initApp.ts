import type { QvBridge } from '../host'
import { isInHost } from '../host/env'
import { defineInitState, type ClientOptions } from '../signing'
import { syncUser, setUser } from '../user'
import { openInApp } from './appBanner'

/**
 * Prepares the signing of requests and loads the user. For apps without a login page of their own: users log
 * in to the host app, and in browsers everybody is a guest. Call `initApp` as early as possible, because it
 * requests data from the host that the first page needs.
 */
export function initApp(qv: QvBridge, options: Pick<ClientOptions, 'siteIdSource'> = {}) {
  defineInitState({
    qv,
    ...options,
    getClientSign: {
      key: import.meta.env.VITE_CLIENT_SIGN_KEY,
      offset: import.meta.env.VITE_CLIENT_SIGN_OFFSET,
    },
  })
  syncUser({ logIn: openInApp })
  if (!isInHost()) setUser({})
}
