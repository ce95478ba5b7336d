import { shallowRef } from 'vue'
import { openInApp } from 'kit/app/appBanner'
import { waitBriefly } from 'kit/host'
import { isInHost } from 'kit/host/env'
import { VelmorClient } from 'kit/signing'
import { syncUser, setUser } from 'kit/user'
import type { TicketLogin } from '#api/login'
import { qv } from '#host'

export { fetchUser, isUserKnown, requireUser, user } from 'kit/user'

/** What came with a mini program's ticket: by it the token servers know the reader. */
export const ticketLogin = shallowRef<Pick<TicketLogin, 'params' | 'timeStamp'>>()

let named: Promise<unknown> = Promise.resolve()

/** Settles when somebody has said who reads, or has had the time to. */
export const readerNamed = () => named

/** @param exchange gives the login for which the page was handed a ticket, if it was */
export function followReader(exchange?: Promise<TicketLogin | undefined>) {
  VelmorClient.init({
    qv,
    clientSign: {
      key: import.meta.env.VITE_CLIENT_SIGN_KEY,
      offset: import.meta.env.VITE_CLIENT_SIGN_OFFSET,
    },
  })
  const followed = syncUser({ logIn: openInApp })
  if (exchange) named = waitBriefly(exchange.then(enter))
  else if (isInHost()) named = followed
  else setUser({}) // nobody logs in here
}

function enter(login?: TicketLogin) {
  ticketLogin.value = login
  setUser(login?.id ? { id: login.id, info: login.userInfo } : {})
}
