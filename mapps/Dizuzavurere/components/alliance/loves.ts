import { reactive } from 'vue'
import { findRow } from 'kit/api/findRow'
import { tryParseJson } from 'kit/utils/json'
import { getLoveCommentList, type LoveComment, type LoveContent } from '#api/alliance'
import { APPROVED } from '#components/review/reviews'
import { handOver, takeOver } from '#handover'
import { openWindow } from '#links'
import { addressOf, shownOf } from '#pictures'
import { firstNonEmptyText, firstPlainShareText, sharePracticeContent } from '#sharing'

/** Only then others see it, and can say something to it. */
export const isApproved = ({ state }: LoveContent) => Number(state) === APPROVED

export const shareLove = ({ title, content, subjectName, url, fileList }: LoveContent) =>
  sharePracticeContent({
    title: title || '详情',
    desc: firstPlainShareText([content, subjectName]),
    link: url,
    imgUrl: firstNonEmptyText(shownOf(fileList).map(addressOf)),
  })

export const authorOf = ({ userName, username }: LoveComment) => userName || username || '--'

/** Asks for what is said to an offer, each time with the first answers. */
export const commentsOf = (loveId: string) => ({ loveId, childSize: 2 })

/** Opens a comment with all answers to it. */
export function openComment(comment: LoveComment) {
  handOver(`comment ${comment.id}`, comment)
  openWindow('/alliance-comment-detail', { comment: JSON.stringify(comment) })
}

/**
 * The comment that a page's address names; null when there is none. Anybody could have written what else
 * the address says of it, so the server is asked, unless a list has just shown the comment.
 */
export async function findComment(named: string) {
  const { id, loveId } = tryParseJson<LoveComment>(named) ?? {}
  if (!id || !loveId) return null
  const found =
    takeOver<LoveComment>(`comment ${id}`) ??
    (await findRow(getLoveCommentList, commentsOf(loveId), (one) => one.id === id))
  return found && reactive({ ...found, loveId })
}
