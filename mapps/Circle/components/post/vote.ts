/*
 * Sends a vote through `deliver` and writes the resulting options into the post, whether they come
 * with the answer or from a later look at the post's record.
 */
import { recordOf } from 'kit/api/responses'
import { ACTION_FAILED } from 'kit/http/errorMessages'
import { deliver } from 'kit/submission/deliver'
import { user } from 'kit/user'
import { addPostsVote, getContentDetail, type Post } from '#api/posts'

/** Votes in a post, whose record keeps the new shares; as `VoteBox` wants it. */
export const voteIn = (post: Post) => async (optionId: string) => {
  function takeIn({ optionInfo }: Partial<Post>) {
    post.optionInfo = optionInfo
    return optionInfo
  }

  const [answer, error] = (await deliver(`vote ${post.id} ${user.value.id}`, {
    send: () => addPostsVote({ contentId: post.id, optionId }),
    async wasReceived() {
      const found = await recordOf(getContentDetail(post.id))
      // Without a record this gives `undefined`, which leaves the matter open; a record in which
      // no option is selected says that the vote did not arrive.
      if (found) return !!takeIn(found)?.some(({ selected }) => selected)
    },
  }))!
  if (answer?.obj) takeIn(answer.obj)
  return { done: !error, msg: error && (error.msg || ACTION_FAILED) }
}
