import { getAccount, getLoadedAccount, loadAccounts, type Account } from '../accounts'
import { openLogin } from '../screens/login'
import { getEdition, state, updateState } from '../state'
import { getStatusBarHeight } from '../userAgent'
import type { HostMethods } from './index'

const TWO_HOURS = 7_200_000

/** Returns the user's data as the host app sends it, or `{}` for a guest. */
const toUserInfo = (account?: Account) =>
  account
    ? {
        id: account.id,
        name: account.password ? account.username : undefined,
        avatar: account.headimg,
        phone: account.phoneNum,
        info: {
          ...account,
          tokenInfo: {
            token: `token-${account.id}`,
            ticket: `ticket-${account.id}`,
            ticketExpMillis: Date.now() + TWO_HOURS,
          },
        },
        userInfo: { userTokenKey: `key-${account.id}` },
      }
    : {}

/** Methods for the user, and for data about the phone. */
export default {
  /**
   * Returns the user, or `{}` for a guest. If `goLogin` is true, opens the login screen for a guest first.
   */
  getUserInfo: async ({ goLogin }: { goLogin?: boolean }) =>
    toUserInfo((await getLoadedAccount()) ?? (goLogin ? await openLogin() : undefined)),
  /** Loads the account again after a page has changed it. */
  async updateUserInfo() {
    await loadAccounts()
    return toUserInfo(getAccount())
  },
  goLogin: () => {
    void openLogin()
  },
  logout() {
    updateState({ userId: '' })
    return {}
  },
  getSystemInfo: () => ({
    appStatusBarHeight: getStatusBarHeight(),
    device_token: state.deviceId,
    program_version: state.hostVersion,
    program_name: getEdition().name,
  }),
} satisfies HostMethods
