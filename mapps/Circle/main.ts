import { openConsoleOnFlag } from 'kit/boot'
import { defineInitState } from 'kit/client'
import { openInApp } from 'kit/openInApp'
import { followUser } from 'kit/user'
import { qv } from '#host'
import { loadRoute } from '#routes'

// Many taps open a window of their own: all that it waits for sets out at once, the page's code too.
defineInitState({
  qv,
  getClientSign: {
    key: import.meta.env.VITE_CLIENT_SIGN_KEY,
    offset: import.meta.env.VITE_CLIENT_SIGN_OFFSET,
  },
})
followUser({ logIn: openInApp })
loadRoute(location.hash)
openConsoleOnFlag('debug').then(() => import('#view'))
