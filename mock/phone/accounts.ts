import { getEdition, state, updateState } from './state'

/** A user's account as the server describes it to the host app. */
export interface Account {
  id: string
  username: string
  /** URL of the portrait. */
  headimg: string
  /** Phone number in Base64. */
  phone: string
  phoneNum: string
  sex: number
  /** '1' if the user has set a password, otherwise '0'. */
  password: string
  mediaId: string
  verifyState: number
  occupation: string
  hobby: string
  comment: string
  /** 1 while the new portrait `headimgUnaudit` is under review. */
  headimgStatus: number
  headimgUnaudit: string
  /** 1 while the new name `usernameUnaudit` is under review. */
  usernameStatus: number
  usernameUnaudit: string
}

/** Returns the logged-in account as last loaded, or `undefined` for a guest. */
export const getAccount = () => state.accounts.find(({ id }) => id === state.userId)

let pendingLoad: Promise<void> | undefined

async function fetchAccounts() {
  const { siteId } = state
  const response = await fetch(`${getEdition().serverUrl}/native/members`)
  const accounts: Account[] = await response.json()
  if (siteId !== state.siteId) return
  const hasAccount = accounts.some(({ id }) => id === state.userId)
  updateState({ accounts, userId: hasAccount ? state.userId : '' })
}

/**
 * Loads the accounts of the edition. Logs the user out if they have no account in this edition. Keeps the old
 * accounts if the request fails.
 */
export function loadAccounts() {
  pendingLoad = fetchAccounts().catch(() => {})
  return pendingLoad
}

/** Like `getAccount`, but waits for the accounts if they are being loaded. */
export async function getLoadedAccount() {
  await pendingLoad
  return getAccount()
}
