import { openConsoleOnFlag } from 'kit/host/debugConsole'
import { defineInitState } from 'kit/signing'
import { asksAtOnce } from '#globalData'
import { qv } from '#host'
import { askSite, loadRoom } from '#start'

defineInitState({
  qv,
  userIdSource: asksAtOnce() ? 'bridge' : 'page',
  getClientSign: {
    key: import.meta.env.VITE_CLIENT_SIGN_KEY,
    offset: import.meta.env.VITE_CLIENT_SIGN_OFFSET,
    moduleCode: 'live',
  },
})

// What the room waits for sets out before its code has arrived. The room tells of failures.
for (const load of [loadRoom, askSite]) load().catch(() => {})
openConsoleOnFlag('debug').then(() => import('#view'))
