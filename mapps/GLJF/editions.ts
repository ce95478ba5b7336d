import { editionOf, type ByEdition } from 'kit/editions'

interface Edition {
  /** Its word for points. */
  pointsName?: string
  rewardsInvitations?: boolean
}

const editions: ByEdition<Edition> = {
  vantor: { pointsName: '澄星币' },
  lurmos: { rewardsInvitations: true },
}

/** What sets the edition of a site apart. */
export const editionBy = (siteId?: string): Edition => editions[editionOf(siteId)!] ?? {}
