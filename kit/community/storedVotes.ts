import { tryParseJson } from '../utils/json'
import { getStorage, setStorage } from '../utils/storage'

interface StoredVote {
  /** Id of the post. */
  id: string
  userId: string
}

/** Storage key for the votes of all users of this phone, in any mini-app. */
const STORAGE_KEY = 'votingCache'

function readVotes(): StoredVote[] {
  const votes = tryParseJson(getStorage(STORAGE_KEY))
  return Array.isArray(votes) ? votes : []
}

/** Returns whether the user has voted in the post's poll on this phone. */
export const hasVoted = (postId: string, voterId?: string) =>
  readVotes().some(({ id, userId }) => id === postId && userId === voterId)

/** Stores on this phone that a user has voted. Doesn't send the vote to the server. */
export const saveVote = (vote: StoredVote) =>
  setStorage(STORAGE_KEY, JSON.stringify([...readVotes(), vote]))
