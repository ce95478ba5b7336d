import { tryParseJson } from '../utils/json'
import { getStorage, setStorage } from '../utils/storage'

interface Vote {
  /** The post's. */
  id: string
  userId: string
}

/** Every vote from this phone, whoever read on it. All mini-apps keep theirs here. */
const VOTES = 'votingCache'

function readVotes(): Vote[] {
  const votes = tryParseJson(getStorage(VOTES))
  return Array.isArray(votes) ? votes : []
}

export const hasVoted = (postId: string, reader?: string) =>
  readVotes().some(({ id, userId }) => id === postId && userId === reader)

export const keepVote = (vote: Vote) => setStorage(VOTES, JSON.stringify([...readVotes(), vote]))
