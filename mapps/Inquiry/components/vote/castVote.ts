import { effectScope } from 'vue'
import { useMark, type Mark } from 'kit/mark'
import { user } from 'kit/user'
import { doVote, type DiscussVote, type VoteButton } from '#api/votes'
import { noteVote, votedButton } from './ballots'

type Shares = Awaited<ReturnType<typeof doVote>>[0]

/** Only this phone knows who has voted for what: nothing tells what became of a vote without an answer. */
const markOf = (vote: DiscussVote, button: VoteButton): Mark<Shares> => ({
  name: () => `vote ${vote.id}`,
  isOn: () => !!votedButton(vote.id),
  send: () => doVote(vote.id, button),
  note(_does, _count, told) {
    const { button1Rate, button2Rate } = told?.data ?? vote
    Object.assign(vote, { button1Rate, button2Rate })
    noteVote(vote.id, button, user.value.id!)
  },
})

/** Votes for a side, or takes that back. Both sides of a vote are one question. */
export async function castVote(vote: DiscussVote, button: VoteButton) {
  const voted = votedButton(vote.id)
  if (voted && voted !== button) return
  const tap = effectScope(true)
  const { busy, toggle } = tap.run(() => useMark(markOf(vote, button)))!
  if (!busy.value) await toggle()
  tap.stop()
}
