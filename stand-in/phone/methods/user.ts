/*
 * Answers a page's questions about the member and the phone. Member data passes through `known`,
 * which turns an account into the record that pages expect, while the system details come from the
 * state and from the values that the user agent also uses.
 */
import type { Account } from '../accounts'
import { statusBarHeight, VERSION } from '../agent'
import { askLogin } from '../screens/login'
import { account, change, edition, state } from '../state'
import type { Methods } from '.'

const HOUR = 3_600_000

/** The member record; empty when nobody is logged in. */
const known = (member?: Account) =>
  member
    ? {
        id: member.id,
        name: member.name,
        avatar: member.portrait,
        phone: member.phone,
        info: {
          id: member.id,
          username: member.name,
          headimg: member.portrait,
          phoneNum: member.phone,
          phone: member.phone,
          sex: member.sex,
          password: member.password && '1',
          mediaId: member.mediaId,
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
  // The login screen is awaited only if there is no account and `goLogin` is set; if that yields
  // no member either, the result is {}.
  getUserInfo: async ({ goLogin }: { goLogin?: boolean }) =>
    known(account() ?? (goLogin ? await askLogin() : undefined)),
  updateUserInfo: () => known(account()),
  // Returns at once: `void` drops the promise, so the page does not learn here how the login
  // ended.
  goLogin: () => void askLogin(),
  logout() {
    change({ user: '' })
    return {}
  },
  getSystemInfo: () => ({
    appStatusBarHeight: statusBarHeight(),
    device_token: state.device,
    program_version: VERSION,
    program_name: edition().name,
  }),
} satisfies Methods
