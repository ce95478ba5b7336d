import { raise } from '../pages'
import { edition, keep, state } from '../state'
import type { Methods } from './index'

interface Comment {
  id: string
  contentId: string
}

const PENDING = 'comments'
const pending = () => (state.kept[PENDING] as Comment[]) ?? []

const tellCentre = (path: string, given = {}) =>
  fetch(`${edition().subDomain}/native/${path}`, {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify(given),
  })

/** Comments in the name of who is logged in; an editor has to read it before others can. */
export async function postComment(contentId: string, txt: string, replyId?: string) {
  if (!state.user) throw new Error('请先登录')
  const answer = await tellCentre('comment', { userId: state.user, contentId, txt, replyId })
  const comment: Comment = await answer.json()
  keep(PENDING, [comment, ...pending()])
  raise('newsCommentPostSuccess', { comment })
  return comment
}

/** The editors publish what waits for them. The phone hears of it from the pages. */
export async function publishComments() {
  await tellCentre('publish')
}

/** What the reader wrote in the host app itself and nobody else can read yet. */
export default {
  getPendingReviewComments: ({ contentID }: { contentID: string }) =>
    pending().filter(({ contentId }) => contentId === contentID),
  removePendingComment({ contentID, commentIDs }: { contentID: string; commentIDs: string }) {
    const published = commentIDs.split(',')
    const known = pending().filter(({ contentId }) => contentId === contentID)
    const unknown = published.find((id) => !known.some((comment) => comment.id === id))
    if (unknown !== undefined) throw new Error(`没有待审核的评论 ${unknown}`)
    keep(
      PENDING,
      pending().filter(({ id }) => !published.includes(id)),
    )
  },
} satisfies Methods
