import { addPostsVote, type Post } from '#api/posts'

/** Votes in a post, whose record keeps the new shares; as `VoteBox` wants it. */
export const voteIn = (post: Post) => async (optionId: string) => {
  const [answer, error] = await addPostsVote({ contentId: post.id, optionId })
  if (answer?.obj) post.optionInfo = answer.obj.optionInfo
  return { done: !error, msg: error && (error.msg || '操作失败，请稍后再试') }
}
