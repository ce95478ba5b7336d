import { accounts } from '../../../accounts.ts'
import type { Edition } from '../../../editions.ts'
import { createRandom } from '../../random.ts'
import { times } from '../../times.ts'
import { hashId, minutesAgo, sortNewestFirst } from '../common.ts'
import { oncePerEdition } from '../oncePerEdition.ts'
import { people } from '../people.ts'
import { findCircle } from './circles.ts'
import { CIRCLE_SAMPLES } from './circleSamples.ts'
import { APPROVED, approvedPostsOf, findPost, PENDING, REJECTED } from './posts.ts'
import { findQuestion, questionsOf } from './questions.ts'

export interface Comment {
  id: string
  /** Id of the post or question on which the comment was written. */
  contentId: string
  /** Id of the top-level comment above a reply. Empty for a top-level comment. */
  firstId: string
  /** Id of the comment or reply that this reply answers. Empty for a top-level comment. */
  pid: string
  userId: string
  content: string
  createtime: string
  state: number
  reason: string
  /** Whether the recipient hasn't read the comment yet. */
  isUnread: boolean
}

const MINUTES_PER_DAY = 24 * 60

/** Number of top-level comments on the most discussed post. */
const MAX_COMMENTS = 24

const COMMENT_TEXTS =
  `支持一下 哈哈哈笑到我了 原来不止我一个人这么想 谢谢分享 已经转发到家族群 说得对 写得真好，像在听故事
  明天去看看 第一次留言，来给楼主加油 沙发！ 这条必须上热门 路过，点个赞 生活就该这样 看完心里暖暖的 楼主好人一生平安
  请问具体在哪里呀 我也想去，周末约一个？ 拍得真好`.split(/\s+/)

const REPLY_TEXTS =
  `同感 好的，谢谢告知 在东门那边，走两分钟就到 我昨天也去了 哈哈，一样一样 已经私信你了 这个我知道，要提前一天预约
  下次叫上我 辛苦啦 说得我都心动了`.split(/\s+/)

/** Everybody except the third of the mock phone's users, who starts without any content. */
const authors = people.filter(({ id }) => id !== accounts[2]!.id)

/** Returns the minutes that have passed since a time such as `2027-01-31 08:05:00`. */
const minutesSince = (time: string) => (Date.now() - Date.parse(time.replace(' ', 'T'))) / 60_000

/**
 * Creates sample comments on a post or question, some with replies.
 *
 * @param startTime time when the post or question was published. All comments are later
 * @param texts texts of comments, each used at most once
 */
function createSampleComments(
  contentId: string,
  startTime: string,
  texts: string[],
  count: number,
) {
  const random = createRandom(`${contentId}/talk`)
  const unusedTexts = [...texts]

  function createComment(text: string, age: number, parent?: Comment): Comment {
    return {
      id: hashId(`${contentId}/${parent?.id}/${text}/${age}`),
      contentId,
      content: text,
      pid: parent?.id ?? '',
      firstId: parent ? parent.firstId || parent.id : '',
      userId: random.pick(authors.filter(({ id }) => id !== parent?.userId)).id,
      createtime: minutesAgo(age),
      state: APPROVED,
      reason: '',
      isUnread: age < 2 * MINUTES_PER_DAY,
    }
  }

  return times(Math.min(count, unusedTexts.length), () => {
    const textIndex = Math.floor(random.between(0, unusedTexts.length))
    const [text] = unusedTexts.splice(textIndex, 1)
    const age = minutesSince(startTime) * random.between(0.05, 0.95)
    const thread = [createComment(text!, age)]
    const replyCount = random.chance(0.3) ? random.between(1, 4) : 0
    times(replyCount, (index) => {
      const replyText = random.pick(REPLY_TEXTS)
      const parent = thread[index ? random.pick([0, index]) : 0]
      thread.push(createComment(replyText, age * (0.8 - index / 5), parent))
    })
    return thread
  }).flat()
}

function createComments(edition: Edition) {
  const onPosts = approvedPostsOf(edition).flatMap(({ id, plateId, createtime }, index) => {
    const circle = findCircle(edition, plateId)
    const circleTexts = circle ? CIRCLE_SAMPLES[circle.code]!.comments : []
    const count = index === 2 ? MAX_COMMENTS : createRandom(id).between(0, 1) ** 2 * 14
    return createSampleComments(id, createtime, [...circleTexts, ...COMMENT_TEXTS], count)
  })
  const onQuestions = questionsOf(edition).flatMap(({ id, createtime }, index) =>
    createSampleComments(id, createtime, COMMENT_TEXTS, index === 2 ? 0 : 12 - index),
  )
  const comments = sortNewestFirst([...onPosts, ...onQuestions], ({ createtime }) => createtime)
  const [newest, secondNewest] = comments.filter(({ userId }) => userId === accounts[0]!.id)
  Object.assign(newest!, { state: PENDING })
  Object.assign(secondNewest!, { state: REJECTED, reason: '请勿留下电话号码' })
  return comments
}

/** Returns all comments and replies on posts and questions, newest first. */
export const commentsOf = oncePerEdition(createComments)

export const findComment = (edition: Edition, id: unknown) =>
  commentsOf(edition).find((comment) => comment.id === id)

/** Returns the comments and replies on a post or question, including those that aren't approved. */
export const commentsOn = (edition: Edition, contentId: string) =>
  commentsOf(edition).filter((comment) => comment.contentId === contentId)

export const isApproved = ({ state }: Comment) => state === APPROVED

/**
 * Returns the id of the user whom a comment addresses: for a reply, the author of the answered comment,
 * otherwise the author of the post. Returns `''` for a top-level comment on a question, because questions
 * have no author.
 */
export function recipientIdOf(edition: Edition, { pid, contentId }: Comment) {
  return (pid ? findComment(edition, pid) : findPost(edition, contentId))?.userId ?? ''
}

/** Returns the post or question with this id. */
export const findCommentedItem = (edition: Edition, id: unknown) =>
  findPost(edition, id) ?? findQuestion(edition, id)

/** Returns the approved comments by others that are addressed to a user. */
export const commentsReceivedBy = (edition: Edition, userId: string) =>
  commentsOf(edition).filter(
    (comment) =>
      isApproved(comment) &&
      comment.userId !== userId &&
      recipientIdOf(edition, comment) === userId,
  )
