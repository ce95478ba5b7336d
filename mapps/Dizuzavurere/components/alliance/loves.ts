import { reactive } from 'vue'
import type { LoveComment, LoveContent } from '#api/love'
import { addressOf, shownOf } from '#pictures'
import { APPROVED } from '#reviews'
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

/** The comment that a page's address holds; nothing when it holds none. */
export function readComment(text: string) {
  try {
    const comment = JSON.parse(text) as LoveComment | null
    return comment?.id ? reactive(comment) : undefined
  } catch {
    return
  }
}
