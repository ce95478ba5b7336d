import type { HttpFailure } from 'kit/http'
import { addContentComment, getMyCommentList, type NewComment } from '#api/comments'

/** Comments that may have arrived: the answer was lost. */
const uncertain = new Set<string>()

const keyOf = ({ contentId, pid, content }: Omit<NewComment, 'type'>) =>
  [contentId, pid, content.trim()].join(' ')

/** Looks among the reader's own comments for one that arrived after all. */
async function hasArrived(key: string): Promise<[arrived: boolean, error?: HttpFailure]> {
  if (!uncertain.has(key)) return [false]
  const [answer, error] = await getMyCommentList({ pageNum: 1, pageSize: 10 })
  return [!!answer?.list?.some((comment) => keyOf(comment) === key), error]
}

/** Sends a comment so that there is never a second one of it; gives why that failed. */
export async function sendComment(comment: NewComment): Promise<HttpFailure | undefined> {
  const key = keyOf(comment)
  const [wasSent, unknown] = await hasArrived(key)
  if (unknown) return unknown
  const [, error] = wasSent ? [] : await addContentComment(comment)
  if (error && error.status === undefined) uncertain.add(key)
  if (error && !(await hasArrived(key))[0]) return error
  uncertain.delete(key)
}
