import { requireUser } from 'kit/user'
import { doVote, type DiscussVote, type VoteButton } from '#api/votes'
import { tellFailure } from 'kit/failures'
import { noteVote, votedButton } from './ballots'

async function send(vote: DiscussVote, button: VoteButton) {
  const before = votedButton(vote.id)
  const reader = await requireUser()
  // Who had to log in first may have voted already: nothing is taken back that the button didn't show.
  if (!reader || votedButton(vote.id) !== before) return
  if (before && before !== button) return
  const [answer, error] = await doVote(vote.id, button)
  if (error) return tellFailure(error)
  const { button1Rate, button2Rate } = answer.data ?? vote
  Object.assign(vote, { button1Rate, button2Rate })
  noteVote(vote.id, button, reader.id)
}

/** Those that wait for an answer. Both buttons of a vote are one question. */
const underWay = new Set<string>()

/** Votes for a side, or takes that back. The record gets the new shares. */
export async function castVote(vote: DiscussVote, button: VoteButton) {
  if (underWay.has(vote.id)) return
  underWay.add(vote.id)
  await send(vote, button)
  underWay.delete(vote.id)
}
