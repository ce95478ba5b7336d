import { reactive } from 'vue'
import { readJson } from 'kit/json'
import type { LoveComment, LoveContent } from '#api/alliance'
import { APPROVED } from '#components/review/reviews'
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

/** The comment that a page's address holds; nothing when it holds none. */
export function readComment(text: string) {
  const comment = readJson<LoveComment>(text)
  return comment?.id ? reactive(comment) : undefined
}
