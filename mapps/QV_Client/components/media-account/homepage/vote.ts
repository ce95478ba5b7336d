import type { Post } from 'kit/community/types'
import { unknownOutcomeMessage } from 'kit/http/errorMessages'
import { addVote } from '#api/circle'

/** Votes in a post, as `VoteBox` wants it. The record keeps the new shares, for when its row is drawn anew. */
export const voteIn = (post: Post) => async (optionId: string) => {
  const [answer, error] = await addVote({ contentId: post.id, optionId })
  if (answer?.obj) post.optionInfo = answer.obj.optionInfo
  // Nothing tells whether it arrived, but the server takes no second one.
  return { done: !error, msg: error && (error.msg || unknownOutcomeMessage(error)) }
}
