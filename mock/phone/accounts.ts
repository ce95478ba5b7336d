import { change, edition, state } from './state'

/** A member of the media centre, as it tells the host app. */
export interface Account {
  id: string
  username: string
  /** Address of the portrait. */
  headimg: string
  /** The number in Base64, and as it is. */
  phone: string
  phoneNum: string
  sex: number
  /** "1" when there is one. */
  password: string
  mediaId: string
  verifyState: number
  occupation: string
  hobby: string
  comment: string
  /** 1 while a new portrait or name waits for the editors. */
  headimgStatus: number
  headimgUnaudit: string
  usernameStatus: number
  usernameUnaudit: string
}

/** What was last read of whoever is logged in. */
export const account = () => state.accounts.find(({ id }) => id === state.user)

let reading: Promise<void> | undefined

async function read() {
  const { site } = state
  const answer = await fetch(`${edition().subDomain}/native/members`)
  const accounts: Account[] = await answer.json()
  if (site !== state.site) return
  const isKnown = accounts.some(({ id }) => id === state.user)
  change({ accounts, user: isKnown ? state.user : '' })
}

/** Asks the media centre who its members are by now; without an answer the last one holds. */
export function readAccounts() {
  reading = read().catch(() => {})
  return reading
}

/** Whoever is logged in, once the phone knows what was read last. */
export async function knownAccount() {
  await reading
  return account()
}
