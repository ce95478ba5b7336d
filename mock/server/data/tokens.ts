import { randomBytes } from 'node:crypto'
import type { Edition } from '../../editions.ts'

interface Owner {
  site: Edition
  userId: string
}

function createTokens(prefix = '') {
  const owners = new Map<string, Owner>()
  return {
    give(owner: Owner) {
      const token = prefix + randomBytes(16).toString('hex')
      owners.set(token, owner)
      return token
    },
    ownerOf: (token: unknown) => owners.get(String(token)),
    expire: () => owners.clear(),
  }
}

/** Given for a phone's own token; good for one address to log in at. */
export const loginTokens = createTokens()

/** Part of that address. */
export const loginTickets = createTokens()

/** Opens the media platform. An address carries the "+" only when it is encoded. */
export const platformTokens = createTokens('h5+')

/** Open the three platforms beside the media centre. Each is good for one person and one platform. */
export const mallTokens = createTokens('mall-')
export const coinTokens = createTokens('coin-')
export const signTokens = createTokens('sign-')

/** What the market's token servers take for a login of somebody, for two hours. */
export const loginOf = (userId: string) => ({ params: `login-${userId}`, timeStamp: Date.now() })
