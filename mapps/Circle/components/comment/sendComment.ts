import { checkList, deliver } from 'kit/submission/deliver'
import { user } from 'kit/user'
import { addContentComment, getMyCommentList, type NewComment } from '#api/comments'

const nameOf = ({ contentId, pid, content }: Omit<NewComment, 'type'>) =>
  ['comment', contentId, pid, content.trim()].join(' ')

/**
 * Sends a comment, or finds out that an earlier attempt has arrived although its response was lost. Returns the
 * error if that fails.
 */
export async function sendComment(comment: NewComment) {
  const name = nameOf(comment)
  const { id: userId = '' } = user.value
  const outcome = await deliver(`${userId} ${name}`, {
    send: () => addContentComment(userId, comment),
    listCheck: checkList(
      () => getMyCommentList({ pageNum: 1, pageSize: 10 }),
      (own) => nameOf(own) === name,
    ),
  })
  return outcome?.[1]
}
