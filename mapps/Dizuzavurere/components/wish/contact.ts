import type { PracticeWish } from '#api/wishes'
import { APPROVED } from '#components/review/reviews'
import { isClaimer, isPublisher, type Reader } from './actions'

/** Why somebody doesn't read whom a wish helps, and where they live. */
export type Withheld = 'fromStrangers' | 'fromReaders' | 'fromAll'

/** Whom it helps, and where they live, is for those who may grant it. Nothing when the reader is told. */
export function whyWithheld(wish: PracticeWish, reader: Reader): Withheld | undefined {
  if (isPublisher(wish, reader) || isClaimer(wish, reader)) return
  if (Number(wish.state) !== APPROVED) return 'fromAll'
  if (!reader.userId) return 'fromStrangers'
  return reader.volunteerId ? undefined : 'fromReaders'
}
