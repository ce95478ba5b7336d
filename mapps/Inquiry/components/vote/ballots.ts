import { shallowRef } from 'vue'
import { user } from 'kit/user'
import { getStorage, setStorage } from 'kit/utils/storage'
import type { VoteButton } from '#api/votes'

/** What somebody voted for on this phone. */
interface Ballot {
  voteId: string
  button: VoteButton
  /** Who it was. Old ballots don't say, and count for everybody. */
  userId?: string
}

/** Kept as lists of equal length: what belongs together has the same place in each. */
const [IDS, BUTTONS, USERS] = ['btnId', 'btnValue', 'btnUser'] as const

function readList(key: string) {
  try {
    const list = JSON.parse(getStorage(key))
    return Array.isArray(list) ? list : []
  } catch {
    return []
  }
}

function read(): Ballot[] {
  const [buttons, users] = [readList(BUTTONS), readList(USERS)]
  return readList(IDS)
    .map((voteId, at) => ({ voteId, button: buttons[at], userId: users[at] }))
    .filter(({ button }) => button)
}

function write(list: Ballot[]) {
  setStorage(IDS, JSON.stringify(list.map(({ voteId }) => voteId)))
  setStorage(BUTTONS, JSON.stringify(list.map(({ button }) => button)))
  setStorage(USERS, JSON.stringify(list.map(({ userId = '' }) => userId)))
}

const ballots = shallowRef(read())

/** Takes in what other windows have noted. */
export function refreshBallots() {
  ballots.value = read()
}

const find = (voteId: string, reader?: string) =>
  ballots.value.find((one) => one.voteId === voteId && (!one.userId || one.userId === reader))

/** The button that the reader has voted for. */
export const votedButton = (voteId: string) => find(voteId, user.value.id)?.button

/** Notes a vote, or that the reader has taken it back by another tap. */
export function noteVote(voteId: string, button: VoteButton, userId: string) {
  refreshBallots()
  const former = find(voteId, userId)
  ballots.value = former
    ? ballots.value.filter((one) => one !== former)
    : [...ballots.value, { voteId, button, userId }]
  write(ballots.value)
}
