import { account, knownAccount, readAccounts, type Account } from '../accounts'
import { statusBarHeight } from '../agent'
import { askLogin } from '../screens/login'
import { change, edition, state } from '../state'
import type { Methods } from './index'

const HOUR = 3_600_000

/**
 * The member record; empty when nobody is logged in. Who has never set a password came by another way,
 * and has a name in the record alone.
 */
const toAnswer = (member?: Account) =>
  member
    ? {
        id: member.id,
        name: member.password ? member.username : undefined,
        avatar: member.headimg,
        phone: member.phoneNum,
        info: {
          ...member,
          tokenInfo: {
            token: `token-${member.id}`,
            ticket: `ticket-${member.id}`,
            ticketExpMillis: Date.now() + 2 * HOUR,
          },
        },
        userInfo: { userTokenKey: `key-${member.id}` },
      }
    : {}

/** Who uses the phone, and the phone itself. */
export default {
  getUserInfo: async ({ goLogin }: { goLogin?: boolean }) =>
    toAnswer((await knownAccount()) ?? (goLogin ? await askLogin() : undefined)),
  /** The host app hears only here that a page has changed the account. */
  async updateUserInfo() {
    await readAccounts()
    return toAnswer(account())
  },
  goLogin: () => {
    askLogin()
  },
  logout() {
    change({ user: '' })
    return {}
  },
  getSystemInfo: () => ({
    appStatusBarHeight: statusBarHeight(),
    device_token: state.device,
    program_version: state.version,
    program_name: edition().name,
  }),
} satisfies Methods
