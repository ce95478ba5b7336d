import { computed } from 'vue'
import { fetchUser } from 'kit/user'
import { APPROVED } from '#components/review/reviews'
import { askIdentity, followIdentity, identity, identityState, own } from '#identity'
import { reader } from '#reader'

/** Who reads and what they are on the platform, from one reading: never one's name with another's rights. */
export const viewer = computed(() => {
  if (!identity.value) return
  const { org, vt, vtGroup, loveMember } = identity.value
  return {
    ...own.value,
    ...reader.value,
    org,
    vt,
    vtGroup,
    loveMember,
    /** A member of the alliance whose application was approved. */
    isApprovedMember: Number(loveMember?.state) === APPROVED,
  }
})
export type Viewer = NonNullable<typeof viewer.value>

/** Reads both anew, which anything that is written needs. Gives nothing when that can't be had. */
export async function readViewer(): Promise<Viewer | undefined> {
  try {
    await fetchUser()
  } catch {
    return
  }
  return (await askIdentity()) && viewer.value
}

/** The viewer as a page shows things for them; nothing as long as they aren't known, guests included. */
export function useViewer() {
  followIdentity()
  return { viewer, state: identityState, readViewer }
}
