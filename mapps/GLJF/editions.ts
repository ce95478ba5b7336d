import { editionOf, type ByEdition } from 'kit/host/editions'

interface Edition {
  /** Name of the points, instead of 积分. */
  pointsName?: string
  /** Whether users earn points by inviting friends. */
  rewardsInvitations?: boolean
}

const editions: ByEdition<Edition> = {
  vantor: { pointsName: '澄星币' },
  lurmos: { rewardsInvitations: true },
}

export const getEdition = (siteId?: string): Edition => editions[editionOf(siteId)!] ?? {}
