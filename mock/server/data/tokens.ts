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
    /** Returns the owner of a token, or `undefined` if the token is invalid. */
    findOwner: (token: unknown) => owners.get(String(token)),
    /** Makes all tokens invalid. */
    expire: () => owners.clear(),
  }
}

/** Tokens that pages get in exchange for the user's login in the host app. */
export const loginTokens = createTokens()

/** Tickets that a page exchanges for one of the `platformTokens`. */
export const loginTickets = createTokens()

/** Tokens for the media platform. Their `+` must be encoded in URLs. */
export const platformTokens = createTokens('h5+')

export const mallTokens = createTokens('mall-')
export const coinTokens = createTokens('coin-')
/** Tokens for the platform on which users check in every day to earn rewards. */
export const checkInTokens = createTokens('sign-')

/**
 * Returns proof that a user is logged in. Within two hours, a page can exchange it for a token of the market.
 */
export const createLogin = (userId: string) => ({
  params: `login-${userId}`,
  timeStamp: Date.now(),
})
