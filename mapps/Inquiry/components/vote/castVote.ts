import { effectScope } from 'vue'
import { useOptimisticToggle, type ToggleOptions } from 'kit/submission/useOptimisticToggle'
import { user } from 'kit/user'
import { doVote, type DiscussVote, type VoteButton } from '#api/votes'
import { noteVote, votedButton } from './ballots'

type Shares = Awaited<ReturnType<typeof doVote>>[0]

/** Only this phone knows who has voted for what: nothing tells what became of a vote without an answer. */
const markOf = (vote: DiscussVote, button: VoteButton): ToggleOptions<Shares> => ({
  key: () => `vote ${vote.id}`,
  isOn: () => !!votedButton(vote.id),
  save: () => doVote(vote.id, button),
  updateRecord(_does, _count, told) {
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
  const { isSaving, toggle } = tap.run(() => useOptimisticToggle(markOf(vote, button)))!
  if (!isSaving.value) await toggle()
  tap.stop()
}
