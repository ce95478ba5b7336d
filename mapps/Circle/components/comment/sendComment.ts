import { checkList, deliver } from 'kit/submission/deliver'
import { addContentComment, getMyCommentList, type NewComment } from '#api/comments'

const nameOf = ({ contentId, pid, content }: Omit<NewComment, 'type'>) =>
  ['comment', contentId, pid, content.trim()].join(' ')

/** Sends a comment so that there is never a second one of it; gives why that failed. */
export async function sendComment(comment: NewComment) {
  const name = nameOf(comment)
  const outcome = await deliver(name, {
    send: () => addContentComment(comment),
    listCheck: checkList(
      () => getMyCommentList({ pageNum: 1, pageSize: 10 }),
      (own) => nameOf(own) === name,
    ),
  })
  return outcome?.[1]
}
