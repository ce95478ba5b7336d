import type { QvBridge } from '../host'
import { isInHost } from '../host/env'
import { defineInitState, type ClientOptions } from '../signing'
import { syncUser, setUser } from '../user'
import { openInApp } from './openInApp'

/**
 * Begins an app whose readers log in in the host alone. Many taps open a window of their own, so all
 * that it waits for sets out at once.
 */
export function launch(qv: QvBridge, options: Pick<ClientOptions, 'siteFrom'> = {}) {
  defineInitState({
    qv,
    ...options,
    getClientSign: {
      key: import.meta.env.VITE_CLIENT_SIGN_KEY,
      offset: import.meta.env.VITE_CLIENT_SIGN_OFFSET,
    },
  })
  syncUser({ logIn: openInApp })
  if (!isInHost()) setUser({}) // nobody logs in here
}
