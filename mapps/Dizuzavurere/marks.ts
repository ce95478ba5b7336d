import { user } from 'kit/user'

/**
 * Whether a record says that the reader likes, follows or joined it: 1 for who does. What records say to
 * guests isn't about them.
 */
export const isMarked = (mark?: number) => !!user.value.id && Number(mark) === 1
