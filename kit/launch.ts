import { defineInitState, type ClientOptions } from './client'
import { isInHost } from './env'
import type { QvBridge } from './host'
import { openInApp } from './openInApp'
import { followUser, setUser } from './user'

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
  followUser({ logIn: openInApp })
  if (!isInHost()) setUser({}) // nobody logs in here
}
