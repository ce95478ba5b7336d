import { randomBytes } from 'node:crypto'
import type { Edition } from '../../editions.ts'

interface Owner {
  edition: Edition
  userId: string
}

/** Creates a store of login tokens, which start with `prefix`. */
function createTokens(prefix = '') {
  const owners = new Map<string, Owner>()
  return {
    issue(owner: Owner) {
      const token = prefix + randomBytes(16).toString('hex')
      owners.set(token, owner)
      return token
    },
    /** Returns whose token it is, or `undefined` if it is invalid. */
    findOwner: (token: unknown) => owners.get(String(token)),
    /** Makes all tokens invalid. */
    expire: () => owners.clear(),
  }
}

/** Tokens that a page gets for the host app's token, to log in to other services. */
export const loginTokens = createTokens()

/** Tickets in the URL at which a page gets a token for the media platform. */
export const loginTickets = createTokens()

/** Tokens for the media platform. Their `+` must be encoded in URLs. */
export const platformTokens = createTokens('h5+')

export const mallTokens = createTokens('mall-')
export const coinTokens = createTokens('coin-')
/** Tokens for the sign-in platform, where users earn points by signing in daily. */
export const signTokens = createTokens('sign-')

/** Returns the fields with which a page gets a token for the market. They are valid for two hours. */
export const createLogin = (userId: string) => ({
  params: `login-${userId}`,
  timeStamp: Date.now(),
})
