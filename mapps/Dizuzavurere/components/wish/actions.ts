import type { PracticeWish } from '#api/wishes'
import { APPROVED } from '#components/review/reviews'

/** Whose wishes a list has: everybody's, the reader's own, or those that they have claimed. */
export type WishMode = 'home' | 'mine' | 'claim'

/** How an approved wish stands for somebody, and what they can do about it. */
export interface WishAction {
  text: string
  does?: 'claim' | 'report'
}

export interface Reader {
  userId?: string
  /** Empty for who is no volunteer. Without it that isn't known, and claiming finds out. */
  volunteerId?: string
}

/** How far an approved wish has come. */
export const [FREE, CLAIMED, REPORTED, GRANTED] = [1, 2, 3, 4]

/** For who has claimed it. */
const CLAIMS: Partial<Record<number, WishAction>> = {
  [CLAIMED]: { text: '反馈', does: 'report' },
  [REPORTED]: { text: '反馈中' },
  [GRANTED]: { text: '已反馈' },
}

export const isPublisher = ({ userId }: PracticeWish, reader: Reader) =>
  !!userId && userId === reader.userId

export const isClaimer = ({ volunteerId }: PracticeWish, reader: Reader) =>
  !!reader.volunteerId && reader.volunteerId === volunteerId

export function findAction(
  wish: PracticeWish,
  mode: WishMode,
  reader: Reader,
): WishAction | undefined {
  const claimState = Number(wish.claimState)
  if (mode === 'claim') return CLAIMS[claimState]
  if (Number(wish.state) !== APPROVED) return
  const taken = { text: '已认领' }
  const free = { text: '未认领' }
  if (mode === 'mine') return claimState === FREE ? free : taken

  const isOwn = isPublisher(wish, reader)
  if (claimState === FREE) {
    const canClaim = !isOwn && reader.volunteerId !== ''
    return canClaim ? { text: '认领', does: 'claim' } : free
  }
  if (claimState === GRANTED) return taken
  if (isClaimer(wish, reader)) return CLAIMS[claimState]
  const isTold = claimState === CLAIMED || (claimState === REPORTED && isOwn)
  return isTold ? taken : undefined
}
