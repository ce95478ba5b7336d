import { accounts } from '../../../accounts.ts'
import type { Edition } from '../../../editions.ts'
import { createRandom } from '../../random.ts'
import { hashId, minutesAgo, sortNewestFirst } from '../common.ts'
import { oncePerEdition } from '../oncePerEdition.ts'
import { findPerson, people } from '../people.ts'
import { countLikes, likedIds } from '../reactions.ts'
import { adviceOf } from './advice.ts'
import { postsOf } from './posts.ts'
import { questionsOf } from './questions.ts'

/** Type of the content that a comment belongs to. Each type has its own API for comments. */
export type ContentType = 'question' | 'advice' | 'post'

export const PENDING = 0
export const APPROVED = 1
export const REJECTED = 2

export interface Comment {
  id: string
  contentType: ContentType
  /** Id of the question, advice or post. */
  linkId: string
  /** Id of the top-level comment above a reply. Empty for a top-level comment. */
  firstId: string
  /** Id of the comment or reply that this reply answers. Empty for a top-level comment. */
  targetId: string
  userId: string
  content: string
  createTime: string
  status: number
}

const COMMENT_TEXTS = `我们小区也是这样，支持！
希望早点有结果，大家都等着呢。
上个月刚去问过，窗口的同志说正在研究。
有图有真相，给你点个赞。
建议把时间和地点写得再具体一点，部门好查。
已经解决了，昨天路过看到有人在施工。
x<y 这种事情 <b>该</b> 管一管了
同意，老人和孩子最需要。`.split('\n')

const REPLY_TEXTS = [
  '谢谢支持！',
  '我也去看过，确实如此。',
  '一起反映，人多力量大。',
  '后来怎么样了？',
]

/**
 * Numbers of top-level comments on the six newest approved questions. For the next questions, the numbers
 * repeat. Advice and posts have the same numbers of comments.
 */
const COMMENT_COUNTS = [24, 5, 6, 0, 1, 2]

/** Everybody except the third of the mock phone's users, who starts without any content. */
const authors = people.filter(({ id }) => id !== accounts[2]!.id)

/**
 * Creates the sample comments on a question, a piece of advice or a post, some with replies. Comments on
 * posts have no replies.
 *
 * @param contentIndex position of the question, advice or post in its list, which starts with the newest
 */
function createSampleComments(
  contentType: ContentType,
  linkId: string,
  contentIndex: number,
): Comment[] {
  const random = createRandom(`${linkId}/comments`)
  const createComment = (name: string, userId: string, content: string, age: number): Comment => ({
    id: hashId(`${linkId}/${name}`),
    contentType,
    linkId,
    userId,
    content,
    firstId: '',
    targetId: '',
    createTime: minutesAgo(age),
    status: APPROVED,
  })

  const count = COMMENT_COUNTS[contentIndex % COMMENT_COUNTS.length]!
  return Array.from({ length: count }, (_, index) => {
    const age = (index + 1) * 47
    const isOwn = index % 4 === 1
    const userId = isOwn ? accounts[contentIndex % 2]!.id : random.pick(authors).id
    const text = COMMENT_TEXTS[(index + contentIndex) % COMMENT_TEXTS.length]!
    const comment = createComment(`${index}`, userId, text, age)
    // For each type of content, a comment of the first user is under review, and one of the second was rejected.
    if (index === 1 && contentIndex < 2) comment.status = contentIndex ? REJECTED : PENDING
    if (contentType === 'post') return [comment]

    const thread = [comment]
    const replyCount = index % 3 === 0 ? [4, 2][index % 2]! : 0
    for (let replyIndex = 0; replyIndex < replyCount; replyIndex++) {
      const target = replyIndex > 1 ? thread.at(-1)! : comment
      const reply = createComment(
        `${index}/${replyIndex}`,
        random.pick(authors).id,
        REPLY_TEXTS[replyIndex % 4]!,
        age - replyIndex - 1,
      )
      thread.push({ ...reply, firstId: comment.id, targetId: target.id })
    }
    return thread
  }).flat()
}

/** Returns all comments and replies of an edition, newest first. */
export const commentsOf = oncePerEdition((edition): Comment[] => {
  const contents = {
    question: questionsOf(edition).filter(({ reviewStatus }) => reviewStatus === 1),
    advice: adviceOf(edition).filter(({ reviewStatus }) => reviewStatus === 1),
    post: postsOf(edition).filter(({ state }) => state === 2),
  }
  const comments = Object.entries(contents).flatMap(([contentType, items]) =>
    items
      .slice(0, 60)
      .flatMap(({ id }, index) => createSampleComments(contentType as ContentType, id, index)),
  )
  return sortNewestFirst(comments, ({ createTime }) => createTime)
})

export const findComment = (edition: Edition, id: unknown) =>
  commentsOf(edition).find((comment) => comment.id === id)

/** Returns the number of approved comments and replies on a question, a piece of advice or a post. */
export const countComments = (edition: Edition, linkId: string) =>
  commentsOf(edition).filter((comment) => comment.linkId === linkId && comment.status === APPROVED)
    .length

const userNameOf = (edition: Edition, userId: string) =>
  findPerson(edition, userId)?.name ?? '热心市民'

/** Converts a comment for a response to a user. Top-level comments contain their first two replies. */
export function toCommentRecord(edition: Edition, comment: Comment, currentUserId: string): object {
  const { id, contentType, content, createTime, userId, targetId, firstId } = comment
  const replies = commentsOf(edition)
    .filter((other) => other.firstId === id && other.status === APPROVED)
    .reverse()
  const target = findComment(edition, targetId)
  return {
    id,
    content,
    userId,
    userNickname: userNameOf(edition, userId),
    userAvatar: findPerson(edition, userId)?.portrait ?? '',
    // The API for posts spells this field differently.
    [contentType === 'post' ? 'createtime' : 'createTime']: createTime,
    likeQuantity: countLikes(id, 60),
    isLiked: likedIds(edition, currentUserId).has(id),
    replyTargetUsername: target ? userNameOf(edition, target.userId) : '',
    ...(!firstId && {
      commentQuantity: replies.length,
      replyComments: replies
        .slice(0, 2)
        .map((reply) => toCommentRecord(edition, reply, currentUserId)),
    }),
  }
}
