import { findRow } from 'kit/api/findRow'
import { useOptimisticToggle } from 'kit/submission/useOptimisticToggle'
import {
  getLoveChildCommentList,
  getLoveCommentList,
  praiseLoveComment,
  type LoveComment,
} from '#api/alliance'
import { commentsOf } from '#components/alliance/loves'
import { isMarked } from '#marks'

/** How calls name the offer that all is about. */
interface LovePlace {
  loveId: string
  lesseeId: string
}

/** Comments and answers say it in different fields. */
const praisesOf = ({ praiseCount, praiseNum }: LoveComment) => Number(praiseCount ?? praiseNum) || 0

/** Only their lists tell of comments. */
function findComment({ id, firstCommentId }: LoveComment, loveId: string) {
  const isIt = (comment: LoveComment) => comment.id === id
  return firstCommentId
    ? findRow(getLoveChildCommentList, { commentId: firstCommentId }, isIt)
    : findRow(getLoveCommentList, commentsOf(loveId), isIt)
}

/** The reader's praise of a comment, or of an answer to one, noted in its record. */
export const useCommentPraise = (comment: () => LoveComment, place: () => LovePlace) =>
  useOptimisticToggle({
    key: () => `praise love comment ${comment().id}`,
    isOn: () => isMarked(comment().isPraise),
    count: () => praisesOf(comment()),
    save: (does) => praiseLoveComment({ ...place(), commentId: comment().id }, does),
    async fetchState() {
      const found = await findComment(comment(), place().loveId)
      return found ? isMarked(found.isPraise) : undefined
    },
    updateRecord: (does, count, told) =>
      Object.assign(comment(), { isPraise: Number(does), praiseCount: told?.praiseCount ?? count }),
    errorMessage: () => '评论点赞失败',
  })
